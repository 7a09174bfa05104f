// What the user asked the host program for.
#pragma once

#include <array>
#include <string>
#include <vector>

struct SPlayOptions {
    // Something to do at a time, in seconds from the start.
    struct SAction {
        double time = 0;
        std::string control, text;                      // moves a control
        std::vector<std::array<unsigned char, 3>> midi; // or sends messages
    };

    std::string library;
    bool lists = false;
    std::string input, output;
    double tail = 0;
    double rate = 44100;
    int block = 512;
    std::vector<SAction> actions; // in the order of their times
    std::string load, save;

    // Throws CHostFailure.
    static SPlayOptions Parse(int count, const char* const* words);
    static const char* GetHelp();
};
