// Several plug-in libraries live in one process. Each must keep its registry to itself, have it complete, and
// go without a trace when it is unloaded.
#include "Korvo/Core/CModuleInfo.h"
#include "nativefile.h"

#include <dlfcn.h>
#include <gtest/gtest.h>

#include <memory>

namespace {

struct SLibrary {
    // RTLD_LOCAL keeps the symbols of one library from serving another, although the three define
    // the same names. A failed load leaves module null, and dlclose is then not called.
    explicit SLibrary(const char* file) : module(dlopen(file, RTLD_NOW | RTLD_LOCAL), dlclose) {}
    template <class T>
    T Get(const char* name) const {
        return reinterpret_cast<T>(dlsym(module.get(), name));
    }
    std::unique_ptr<void, int (*)(void*)> module;
};

const char* const files[] = {STANDIN_1, STANDIN_2, STANDIN_3};

} // namespace

TEST(Libraries, KeepTheirRegistriesApartAndUnload) {
    for (int round = 0; round < 2; ++round) {
        SLibrary libraries[] = {SLibrary(files[0]), SLibrary(files[1]), SLibrary(files[2])};
        bool unloaded[3] = {};
        for (int i = 0; i < 3; ++i) {
            SCOPED_TRACE(files[i]);
            ASSERT_TRUE(libraries[i].module);
            // The libraries register the same shared identifier, so each must find its own class,
            // which reports the library's number.
            EXPECT_EQ(libraries[i].Get<int (*)()>("CreateShared")(), i + 1);
            auto knows = libraries[i].Get<bool (*)(const char*)>("Knows");
            for (int other = 0; other < 3; ++other)
                EXPECT_EQ(knows(("{own" + std::to_string(other + 1) + "}").c_str()), other == i);
            // The mangled name of Korvo::Runtime::TStaticFactory<CShared, CShared>::registered.
            EXPECT_TRUE(*libraries[i].Get<const bool*>(
                "_ZN5Korvo7Runtime14TStaticFactoryI7CSharedS2_E10registeredE"));
            // The library sets this flag when its statics are destroyed, so the flag shows a real
            // unload and not just a closed handle.
            libraries[i].Get<void (*)(bool*)>("TellWhenUnloaded")(&unloaded[i]);
        }
        // Closes the middle one first, so that unloading does not follow the order of loading or
        // its reverse.
        for (int i : {1, 0, 2}) {
            libraries[i].module.reset();
            EXPECT_TRUE(unloaded[i]) << files[i];
        }
        // RTLD_NOLOAD loads nothing and gives null unless the library is still in memory. The
        // second round then starts afresh.
        EXPECT_FALSE(dlopen(files[0], RTLD_LAZY | RTLD_NOLOAD));
    }
}

TEST(Libraries, KnowWhereTheyLie) {
    using Korvo::Core::CModuleInfo;
    const SLibrary library(files[0]);
    const std::unique_ptr<CModuleInfo> info(library.Get<CModuleInfo* (*)()>("CreateModuleInfo")());
    EXPECT_EQ(info->GetPath(), NativeFile::GetWindowsPath(files[0]));
    EXPECT_STREQ(info->GetFileName(), "libstandin_1.so");
    const CModuleInfo found(info->GetHandle());
    EXPECT_EQ(found.GetHandle(), info->GetHandle());
    EXPECT_STREQ(found.GetPath(), info->GetPath());

    // A null handle stands for the running program, and here the current module is that program
    // too.
    const CModuleInfo program(nullptr);
    EXPECT_STREQ(program.GetFileName(), "test_Runtime");
    EXPECT_EQ(program.GetPath()[1], ':');
    EXPECT_EQ(CModuleInfo::GetCurrentModule().GetHandle(), program.GetHandle());
    EXPECT_STREQ(CModuleInfo::GetCurrentModule().GetPath(), program.GetPath());
    EXPECT_NE(program.GetHandle(), info->GetHandle());
}
