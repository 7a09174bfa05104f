// Shows the user what the loader of a skin has logged.
#pragma once

#include "Korvo/CoreUtilities/CMemMessageLog.h"

#include <windows.h>

#include <string>

namespace Korvo::SkinEngine {

// Errors always; warnings and infos when asked for. The owner may be null.
void ReportSkinParseErrors(HWND owner, CoreUtilities::CMemMessageLog& log, bool showWarnings, bool showInfo);

// A message as it is for every item of a collection: "bands[2].gain" becomes "bands[].gain".
std::string WithoutItemNumbers(const char* text);

} // namespace Korvo::SkinEngine
