// Plays a sound through a plug-in, as the options say.
#pragma once

#include "host/SPlayOptions.h"

#include <csignal>
#include <ostream>

// Throws CHostFailure; files are written whole or not at all. A signal that sets the flag is a failure, too,
// but for a person at the editor: it closes, and what they have mixed is saved.
void Play(const SPlayOptions& options, std::ostream& out,
          const volatile std::sig_atomic_t* isInterrupted = nullptr);
