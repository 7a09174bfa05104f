// What a user of the host did or gave that can't work, in one clear line.
#pragma once

#include <stdexcept>
#include <string>

class CHostFailure : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// Throws it for a file that can't be read, with the reason; `kind` is what it should be. Opens nothing: a
// pipe gives its content only once.
void CheckReadable(const std::string& kind, const std::string& path);
