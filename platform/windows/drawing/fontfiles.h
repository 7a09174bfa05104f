// Which font file serves which face name.
#pragma once

#include <string>

namespace Gdi {

struct FontFile {
    std::string path; // native; empty when no font is installed at all
    int index = 0;    // of the face in the file
};

// Faces that were added by file come first, then the installed ones that stand in for those of Windows; other
// names get what stands in for Arial. A file need not have the style that was asked for. Any thread may call
// it.
FontFile FindFontFile(const std::string& faceName, bool bold, bool italic);

// Changes whenever a file is added or removed.
int GetFontGeneration();

} // namespace Gdi
