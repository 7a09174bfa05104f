// The clipboard of the desktop: one text, for all edit boxes of the process. Any thread may call.
#pragma once

#include <string>

std::string GetClipboardText();
void SetClipboardText(const std::string& text);
