// Plays a sound through a plug-in, as the options say.
#pragma once

#include "host/SPlayOptions.h"

#include <csignal>
#include <ostream>

// Throws CHostFailure, also when a signal sets the flag; files are written whole or not at all.
void Play(const SPlayOptions& options, std::ostream& out,
          const volatile std::sig_atomic_t* isInterrupted = nullptr);
