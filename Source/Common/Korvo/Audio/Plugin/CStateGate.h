// Keeps half a state from being heard. The values of a preset come one by one, and a block of sound may fall
// in between: a new gain behind an old crossover can be far too loud.
//
//     const CStateGate::CPassage passage(gate); // whoever sets the values, on any thread
//
//     const bool isWhole = gate.Read([&] { ... }); // the audio thread, which never waits
#pragma once

#include <atomic>

namespace Korvo::Audio::Plugin {

class CStateGate {
public:
    // A state comes in for as long as this lives. Others may come in meanwhile, also within this one.
    class CPassage {
    public:
        explicit CPassage(CStateGate& gate) : gate_(gate) { ++gate_.begun_; }
        ~CPassage() { ++gate_.ended_; }
        CPassage(const CPassage&) = delete;
        CPassage& operator=(const CPassage&) = delete;

    private:
        CStateGate& gate_;
    };

    // False when a state came in before `read` was through: what it read may be of two. The values have to be
    // atomic, and neither written nor read as relaxed.
    template <class TRead>
    bool Read(const TRead& read) const {
        const unsigned ended = ended_;
        read();
        return begun_ == ended;
    }

private:
    std::atomic<unsigned> begun_{0}, ended_{0};
};

} // namespace Korvo::Audio::Plugin
