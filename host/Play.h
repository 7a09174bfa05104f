// Plays a sound through a plug-in, as the options say.
#pragma once

#include "host/CHostLibrary.h"
#include "host/SPlayOptions.h"

#include <atomic>
#include <ostream>

// There is nobody to show an editor to.
class CNoDisplay : public CHostFailure {
public:
    using CHostFailure::CHostFailure;
};

// Throws CHostFailure; files are written whole or not at all. A signal that sets the flag is a failure, too,
// but for a person at the editor: it closes, and what they have mixed is saved.
void Play(const SPlayOptions& options, std::ostream& out, const std::atomic<bool>* isInterrupted = nullptr);
