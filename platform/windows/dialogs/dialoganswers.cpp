/*
 * Holds answers given in advance for menus, message boxes and file dialogs, and lists of what was
 * asked and opened. Answers enter through the Desktop functions and leave, oldest first, through
 * DialogAnswers; records go the opposite way and are taken all at once. Both ends share a single
 * Answers object, and the four templates below reach its lists only while they hold its lock.
 */
#include "dialoganswers.h"

#include <deque>
#include <mutex>
#include <utility>

namespace {

// Each kind has its own queue, so a path never answers a message box; the order between kinds
// isn't kept.
struct Answers {
    std::mutex lock;
    std::deque<std::vector<std::string>> menus;
    std::deque<int> messageBoxes;
    std::deque<std::string> fileDialogs;
    std::vector<Desktop::DialogRecord> records;
    std::vector<std::string> documents;
};

Answers& GetAnswers() {
    // Never destroyed, so threads that still run while the program exits find it intact.
    static Answers& answers = *new Answers;
    return answers;
}

// The oldest go when nobody takes them.
constexpr size_t MOST_RECORDS = 100;

template <class T>
void Add(T Answers::*list, typename T::value_type value) {
    Answers& answers = GetAnswers();
    const std::lock_guard<std::mutex> lock(answers.lock);
    (answers.*list).push_back(std::move(value));
}

// Holds at most 100 entries: the 101st pushes out the first. As entries are added one at a time
// under the lock, comparing with == is enough.
template <class T>
void AddRecord(std::vector<T> Answers::*list, T record) {
    Answers& answers = GetAnswers();
    const std::lock_guard<std::mutex> lock(answers.lock);
    std::vector<T>& records = answers.*list;
    if (records.size() == MOST_RECORDS) {
        records.erase(records.begin());
    }
    records.push_back(std::move(record));
}

// nullopt means that nothing was queued, which differs from an empty answer, the one that
// dismisses.
template <class T>
std::optional<T> TakeNext(std::deque<T> Answers::*list) {
    Answers& answers = GetAnswers();
    const std::lock_guard<std::mutex> lock(answers.lock);
    std::deque<T>& waiting = answers.*list;
    if (waiting.empty()) {
        return std::nullopt;
    }
    std::optional<T> next = std::move(waiting.front());
    waiting.pop_front();
    return next;
}

// Leaves an empty list behind, so each record is handed out once.
template <class T>
T TakeAll(T Answers::*list) {
    Answers& answers = GetAnswers();
    const std::lock_guard<std::mutex> lock(answers.lock);
    return std::exchange(answers.*list, {});
}

} // namespace

std::optional<std::vector<std::string>> DialogAnswers::TakeForMenu() { return TakeNext(&Answers::menus); }
std::optional<int> DialogAnswers::TakeForMessageBox() { return TakeNext(&Answers::messageBoxes); }
std::optional<std::string> DialogAnswers::TakeForFileDialog() { return TakeNext(&Answers::fileDialogs); }

void DialogAnswers::Record(Desktop::DialogRecord record) { AddRecord(&Answers::records, std::move(record)); }
void DialogAnswers::RecordDocument(const std::string& document) { AddRecord(&Answers::documents, document); }

void Desktop::AnswerMenu(std::vector<std::string> path) { Add(&Answers::menus, std::move(path)); }
void Desktop::AnswerMessageBox(int button) { Add(&Answers::messageBoxes, button); }
void Desktop::AnswerFileDialog(std::string path) { Add(&Answers::fileDialogs, std::move(path)); }

std::vector<Desktop::DialogRecord> Desktop::TakeDialogRecords() { return TakeAll(&Answers::records); }
std::vector<std::string> Desktop::TakeOpenedDocuments() { return TakeAll(&Answers::documents); }
