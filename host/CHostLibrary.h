// A plug-in library as a host loads it: with symbols of its own, opened before anything is asked of it and
// closed after the last instance is gone.
#pragma once

#include "host/CHostFailure.h"
#include "platform/hostkit/plugin.h"

#include <memory>

class CHostLibrary {
public:
    // A native path. Throws CHostFailure.
    explicit CHostLibrary(const std::string& path);
    ~CHostLibrary();
    CHostLibrary(const CHostLibrary&) = delete;
    CHostLibrary& operator=(const CHostLibrary&) = delete;

    IPlugIn& GetPlugIn() const { return *plugIn_; }

private:
    struct SUnload {
        void operator()(void* module) const;
    };
    std::unique_ptr<void, SUnload> module_;
    const SRoutineTable* routines_;
    std::unique_ptr<IPlugIn> plugIn_;
};
