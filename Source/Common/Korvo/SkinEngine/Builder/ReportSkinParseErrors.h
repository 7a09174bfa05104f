// Shows the user what the loader of a skin has logged.
#pragma once

#include "Korvo/CoreUtilities/CMemMessageLog.h"

#include <windows.h>

namespace Korvo::SkinEngine {

// Errors always; warnings and infos when asked for. The owner may be null.
void ReportSkinParseErrors(HWND owner, CoreUtilities::CMemMessageLog& log, bool showWarnings, bool showInfo);

} // namespace Korvo::SkinEngine
