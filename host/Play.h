// Plays a sound through a plug-in, as the options say.
#pragma once

#include "host/SPlayOptions.h"

#include <ostream>

// Throws CHostFailure; files are written whole or not at all.
void Play(const SPlayOptions& options, std::ostream& out);
