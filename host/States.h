// The states of plug-ins as files, and what the host has to know of their text.
#pragma once

#include <string>

// Throws CHostFailure for what is no whole state: the plug-in would take its defaults for the rest.
std::string ReadState(const std::string& path);

bool HoldsState(const std::string& path);

// Where it can't be written any more, on a full disk for example, it is saved elsewhere, and the CHostFailure
// says where. So it is when another session has saved there since this one began with `start`: both mixes
// stay. A session that has mixed nothing since leaves the other one's.
void WriteState(const std::string& path, const std::string& state, const std::string* start = nullptr);

// How many parameters a state holds, which tells the mixers apart; 0 when it holds none.
int CountParameters(const std::string& state);

// The state with another skin for the editor. Throws CHostFailure.
std::string Dress(std::string state, const std::string& skin);
