// tessel-host: the small host with which anyone can try the plug-ins.
#include "host/CHostLibrary.h"
#include "host/Play.h"

#include <cstring>
#include <iostream>

int main(int count, char** words) {
    if (count < 2 || std::strcmp(words[1], "--help") == 0) {
        std::cout << SPlayOptions::GetHelp();
        return count < 2 ? 1 : 0;
    }
    try {
        Play(SPlayOptions::Parse(count - 1, words + 1), std::cout);
        return 0;
    } catch (const std::exception& failure) {
        std::cerr << "tessel-host: " << failure.what() << "\n";
        return 1;
    }
}
