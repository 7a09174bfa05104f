#include "host/Play.h"

#include "host/CEditorWindow.h"
#include "host/CSignalPath.h"
#include "host/CSpeaker.h"
#include "platform/viewer/Viewer.h"

#include <nativefile.h>

#include <algorithm>
#include <atomic>
#include <cmath>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <future>
#include <iostream>
#include <sstream>

namespace {

// The plug-in ignores what it can't read; the user should know.
std::string ReadState(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    if (!file) throw CHostFailure("Can't read the state " + path);
    std::ostringstream text;
    text << file.rdbuf();
    const std::string state = text.str();
    const std::size_t start = state.find_first_not_of("\xEF\xBB\xBF \t\r\n");
    if (start == std::string::npos || state[start] != '<') throw CHostFailure(path + " holds no state");
    if (state[state.find_last_not_of(std::string(" \t\r\n\0", 5))] != '>')
        throw CHostFailure("The state " + path + " ends too early");
    return state;
}

// How many parameters a state holds, which tells the mixers apart; 0 when it holds none.
int CountParameters(const std::string& state) {
    constexpr char Start[] = "<paramCount>";
    const std::size_t count = state.find(Start, state.find("<inputParams>"));
    return count == std::string::npos ? 0 : std::atoi(state.c_str() + count + std::strlen(Start));
}

// The state with another skin for the editor: what it says of one stands before the editor's version.
std::string Dress(std::string state, const std::string& skin) {
    constexpr char Editor[] = "<GUI>";
    std::error_code error;
    const std::filesystem::path file = std::filesystem::absolute(skin, error);
    if (!std::ifstream(file)) throw CHostFailure("Can't read the skin " + skin);
    std::string name;
    for (const char c : NativeFile::GetWindowsPath(file.lexically_normal().string()))
        name += c == '&' ? "&amp;" : c == '<' ? "&lt;" : std::string(1, c);
    const std::size_t start = state.find(Editor) + std::strlen(Editor);
    const std::size_t end = state.find("<version>", start);
    if (end == std::string::npos) throw CHostFailure("The plug-in has no skins");
    return state.replace(start, end - start, "<useDefault>0</useDefault><skinFile>" + name + "</skinFile>");
}

void WriteState(const std::string& path, const std::string& state) {
    CNewFile target(path);
    std::ofstream file(target.GetTemporaryPath(), std::ios::binary);
    file << state;
    file.close();
    if (!file || !target.Finish()) throw CHostFailure("Can't write the state " + path);
}

// Links and other spellings of the path lead there too. Devices take whatever comes.
bool IsSameFile(const std::string& path, const std::string& other) {
    std::error_code error;
    if (path.empty() || other.empty()) return false;
    if (std::filesystem::exists(path, error))
        return std::filesystem::is_regular_file(path, error) &&
               std::filesystem::equivalent(path, other, error);
    return std::filesystem::weakly_canonical(path, error) == std::filesystem::weakly_canonical(other, error);
}

// A song is still being read while the result is written. A state may be replaced by a newer one, but by
// nothing else.
void CheckFilesStay(const SPlayOptions& options) {
    for (const std::string& written : {options.output, options.save, options.picture})
        if (IsSameFile(written, options.input))
            throw CHostFailure(written + " is the song itself, and would be overwritten");
    for (const std::string& written : {options.output, options.picture})
        if (IsSameFile(written, options.load))
            throw CHostFailure(written + " is the state itself, and would be overwritten");
    if (IsSameFile(options.output, options.save) || IsSameFile(options.output, options.picture) ||
        IsSameFile(options.save, options.picture))
        throw CHostFailure("Each result needs a file of its own");
}

// Whoever has mixed for an hour must not hear only then that there is no such folder.
void CheckPlace(const char* what, const std::string& path) {
    if (path.empty()) return;
    const CNewFile target(path);
    std::error_code error;
    const bool isDevice =
        std::filesystem::exists(target.GetTemporaryPath(), error); // or a pipe: leave it alone
    if (!isDevice && !std::ofstream(target.GetTemporaryPath()))
        throw CHostFailure(std::string("Can't write the ") + what + " " + path);
}

std::string ToLetters(int32_t id) {
    std::string letters;
    for (int shift = 24; shift >= 0; shift -= 8)
        letters += static_cast<char>(id >> shift & 0xFF);
    return letters;
}

std::string OnOneLine(std::string text) {
    for (std::size_t end; (end = text.find('\n')) != std::string::npos;)
        text.replace(end, 1, " / ");
    return text;
}

void List(const IPlugIn& plugIn, const CHostInstance& instance, std::ostream& out) {
    const SPlugInType type = plugIn.GetType(0);
    out << "maker\t" << OnOneLine(plugIn.GetMaker()) << "\t" << ToLetters(plugIn.GetMakerId()) << "\n"
        << "names\t" << OnOneLine(type.names) << "\t" << ToLetters(type.id) << "\n"
        << "channels\t" << type.inputs << " in\t" << type.outputs << " out\n";
    for (int i = 1; i <= instance.GetControlCount(); ++i)
        out << i << "\t" << instance.GetControlName(i) << "\t" << instance.GetControlSteps(i) << "\t"
            << instance.GetControlText(i) << "\n";
    if (!out.flush()) throw CHostFailure("Can't write the list");
}

void Act(const SPlayOptions::SAction& action, CHostInstance& instance) {
    for (const auto& message : action.midi)
        instance.QueueMidi(message.data());
    if (action.control.empty()) return;
    instance.MoveControlToText(instance.FindControl(action.control), action.text);
}

// Puts them into the state that the options name, if any, and looks at what will be set before it is played.
void Prepare(const std::vector<std::unique_ptr<CHostInstance>>& instances, const SPlayOptions& options) {
    if (!options.load.empty()) {
        const std::string state = ReadState(options.load);
        const int parameters = CountParameters(state);
        if (parameters && parameters != CountParameters(instances[0]->SaveState()))
            throw CHostFailure("The state " + options.load + " is another mixer's");
        for (const auto& instance : instances)
            if (!instance->LoadState(state))
                throw CHostFailure("The plug-in doesn't take the state " + options.load);
    }
    if (!options.skin.empty() && !instances[0]->LoadState(Dress(instances[0]->SaveState(), options.skin)))
        throw CHostFailure("The plug-in doesn't take the skin " + options.skin);
    const CHostInstance& first = *instances[0];
    for (const SPlayOptions::SAction& action : options.actions) {
        if (action.control.empty()) continue;
        const int control = first.FindControl(action.control);
        if (!control) throw CHostFailure("The plug-in has no control " + action.control);
        if (!first.TakesText(control, action.text))
            throw CHostFailure(action.control + " takes " + first.GetControlChoices(control) + ", not \"" +
                               action.text + "\"");
    }
}

using TSignal = const volatile std::sig_atomic_t*; // null when nobody can interrupt

bool IsSet(TSignal signal) { return signal && *signal; }

// What is to be done at certain times, in samples from the start.
class CActions {
public:
    CActions(const SPlayOptions& options, const CSignalPath& path, CEditorWindow* editor,
             TSignal isInterrupted)
        : path_(path),
          editor_(editor),
          isInterrupted_(isInterrupted),
          next_(options.actions.begin()),
          end_(options.actions.end()) {}

    void DoUntil(long long time) {
        for (; next_ != end_ && GetNextTime() <= time; ++next_) {
            Act(*next_, *path_.GetInstances()[0]); // the others follow it
            // In some skins a gesture takes seconds: nobody waits for the others.
            for (const SPlayOptions::SGesture& gesture : next_->gestures)
                if (!IsSet(isInterrupted_)) editor_->Act(gesture);
        }
    }
    bool AreDone() const { return next_ == end_; }
    long long GetNextTime() const {
        return next_ == end_ ? std::numeric_limits<long long>::max()
                             : std::llround(next_->time * path_.GetRate());
    }

private:
    const CSignalPath& path_;
    CEditorWindow* editor_; // null when no action uses it
    const TSignal isInterrupted_;
    std::vector<SPlayOptions::SAction>::const_iterator next_, end_;
};

// What message boxes said while nobody attended: where a skin has mistakes, for example.
void PrintMessages(std::ostream* out) {
    for (const Desktop::DialogRecord& box : Desktop::TakeDialogRecords())
        if (box.kind == Desktop::DialogRecord::Kind::MessageBox)
            *out << box.caption << ": " << box.text << "\n";
}

// To its end, as fast as it goes.
void PlayThrough(CSignalPath& path, int block, CActions& actions, CSoundWriter* writer, CEditorWindow* editor,
                 TSignal isInterrupted) {
    using CClock = std::chrono::steady_clock;
    CClock::time_point nextUpdate{};
    long long time = 0;
    while (true) {
        if (IsSet(isInterrupted)) throw CHostFailure("Interrupted");
        // A block ends where the next action is due.
        const long long wanted = std::min<long long>(block, actions.GetNextTime() - time);
        const int samples = path.Render(static_cast<int>(wanted));
        if (samples == 0) break;
        if (writer) writer->Write(path.GetResult(), samples);
        // An editor that paints slowly gets half of the time, and not some with each block.
        if (const auto start = CClock::now(); editor && start >= nextUpdate) {
            editor->Update();
            nextUpdate = CClock::now() + (CClock::now() - start);
        }
        time += samples;
        actions.DoUntil(time);
    }
    if (!actions.AreDone()) throw CHostFailure("The sound ends before all is done: --tail makes it longer");
}

// Over and over, as fast as it is heard, until the viewer closes.
void PlayToPerson(CSignalPath& path, int block, CActions& actions, CSpeaker& speaker, Viewer& viewer,
                  CEditorWindow& editor) {
    struct SClosing {
        Viewer& viewer;
        ~SClosing() { viewer.Close(); }
    };
    std::atomic<long long> time = 0;
    std::future<void> sound = std::async(std::launch::async, [&] {
        const SClosing closing{viewer}; // whatever ends the sound: the editor doesn't wait for an answer then
        while (viewer.IsOpen()) {
            const int samples = path.RenderForEver(block);
            speaker.Play(path.GetResult(), samples);
            time += samples;
        }
    });
    const SClosing closing{viewer}; // the other way round: a failure here waits for the sound to end
    while (sound.wait_for(std::chrono::milliseconds(5)) != std::future_status::ready) {
        editor.Update();
        actions.DoUntil(time);
    }
    sound.get();
}

} // namespace

void Play(const SPlayOptions& options, std::ostream& out, const volatile std::sig_atomic_t* isInterrupted) {
    std::unique_ptr<CSoundReader> reader;
    if (!options.input.empty()) reader = std::make_unique<CSoundReader>(options.input);
    CheckFilesStay(options);
    CheckPlace("state", options.save);
    CheckPlace("picture", options.picture);
    const CHostLibrary library(options.library);
    CSignalPath path(library, std::move(reader), options);
    CHostInstance& first = *path.GetInstances()[0];
    Prepare(path.GetInstances(), options);

    std::unique_ptr<Viewer> viewer; // before the editor, which may have something to ask
    std::unique_ptr<CSpeaker> speaker;
    if (options.showsEditor) {
        viewer = std::make_unique<Viewer>(std::filesystem::path(options.library).stem(), isInterrupted);
        if (!viewer->IsOpen())
            throw CHostFailure(IsSet(isInterrupted) ? "Interrupted" : "There is no display for the editor");
        speaker = std::make_unique<CSpeaker>(path.GetRate(), path.GetOutputChannels(), std::cerr);
    }
    const std::unique_ptr<std::ostream, void (*)(std::ostream*)> messages(viewer ? nullptr : &out,
                                                                          &PrintMessages);
    std::unique_ptr<CEditorWindow> editor;
    if (options.NeedsEditor()) editor = std::make_unique<CEditorWindow>(first);

    CActions actions(options, path, editor.get(), isInterrupted);
    actions.DoUntil(0);
    if (options.lists) List(library.GetPlugIn(), first, out);

    std::unique_ptr<CSoundWriter> writer;
    if (!options.output.empty())
        writer = std::make_unique<CSoundWriter>(options.output, static_cast<int>(std::lround(path.GetRate())),
                                                path.GetOutputChannels());
    if (viewer)
        PlayToPerson(path, options.block, actions, *speaker, *viewer, *editor);
    else
        PlayThrough(path, options.block, actions, writer.get(), editor.get(), isInterrupted);

    if (!options.picture.empty()) editor->WritePicture(options.picture);
    editor = nullptr; // what somebody is typing there counts, too
    if (!options.save.empty()) {
        const std::string saved = first.SaveState();
        if (saved.empty()) throw CHostFailure("The plug-in can't give its state");
        WriteState(options.save, saved);
    }
    if (writer) writer->Finish();
    if (viewer && viewer->IsLost()) std::cerr << "tessel-host: The display is gone" << std::endl;
}
