// Stands before one of the program's streams: what is printed there may quote files, which come from anybody,
// and a terminal would obey their control characters. It all comes out as UTF-8.
#pragma once

#include <ostream>
#include <streambuf>

class CTerminalOutput : private std::streambuf {
public:
    explicit CTerminalOutput(std::ostream& stream) : stream_(stream), target_(stream.rdbuf(this)) {}
    ~CTerminalOutput() override { stream_.rdbuf(target_); }
    CTerminalOutput(const CTerminalOutput&) = delete;
    CTerminalOutput& operator=(const CTerminalOutput&) = delete;

private:
    // Whole texts come here, and numbers digit by digit.
    std::streamsize xsputn(const char* text, std::streamsize length) override;
    int overflow(int character) override;
    int sync() override { return target_->pubsync(); }

    std::ostream& stream_;
    std::streambuf* target_;
};
