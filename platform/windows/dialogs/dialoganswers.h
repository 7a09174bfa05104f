// The answers that were given before their question, and what became of the questions.
#pragma once

#include "desktop.h"

#include <optional>

namespace DialogAnswers {

// The next one that was queued; none when the dialog has to ask.
std::optional<std::vector<std::string>> TakeForMenu();
std::optional<int> TakeForMessageBox();
std::optional<std::string> TakeForFileDialog();

void Record(Desktop::DialogRecord record);
void RecordDocument(const std::string& document);

} // namespace DialogAnswers
