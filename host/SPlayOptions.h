// What the user asked the host program for.
#pragma once

#include <array>
#include <string>
#include <vector>

struct SPlayOptions {
    // What a person does in the editor, in pixels from its corner.
    struct SGesture {
        enum EKind { Click, Drag, Key } kind;
        int x = 0, y = 0, toX = 0, toY = 0;
        int key = 0; // virtual
        char character = 0;
    };
    // Something to do at a time, in seconds from the start.
    struct SAction {
        double time = 0;
        std::string control, text;                      // moves a control
        std::vector<std::array<unsigned char, 3>> midi; // or sends messages
        std::vector<SGesture> gestures;                 // or uses the editor
    };

    std::string library;
    bool lists = false;
    std::string input, output;
    double tail = 0;
    double rate = 44100;
    int block = 512;
    std::vector<SAction> actions; // in the order of their times
    std::string load, save;
    std::string skin;         // for the editor, instead of the one that it would have
    bool showsEditor = false; // on the display, until the person closes it
    std::string picture;      // of the editor at the end

    // Whether the editor has to be open while the sound is played.
    bool NeedsEditor() const;

    // Throws CHostFailure.
    static SPlayOptions Parse(int count, const char* const* words);
    static const char* GetHelp();
};
