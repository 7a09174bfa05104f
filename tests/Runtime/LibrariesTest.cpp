// Several plug-in libraries live in one process. Each must keep its registry to itself, have it complete, and
// go without a trace when it is unloaded.
#include "Korvo/Core/CModuleInfo.h"
#include "nativefile.h"

#include <gtest/gtest.h>
#include <windows.h>

#include <memory>
#include <vector>

namespace {

struct SLibrary {
    explicit SLibrary(const std::string& file)
        : path(NativeFile::GetWindowsPath(file)), module(LoadLibraryA(path.c_str())) {}
    template <class T>
    T Get(const char* name) const {
        return reinterpret_cast<T>(reinterpret_cast<void*>(GetProcAddress(module, name)));
    }
    std::string path;
    HMODULE module;
};

const char* const files[] = {STANDIN_1, STANDIN_2, STANDIN_3};

} // namespace

TEST(Libraries, KeepTheirRegistriesApartAndUnload) {
    for (int round = 0; round < 2; ++round) {
        std::vector<SLibrary> libraries(std::begin(files), std::end(files));
        bool unloaded[3] = {};
        for (int i = 0; i < 3; ++i) {
            SCOPED_TRACE(files[i]);
            ASSERT_TRUE(libraries[i].module);
            EXPECT_EQ(libraries[i].Get<int (*)()>("CreateShared")(), i + 1);
            auto knows = libraries[i].Get<bool (*)(const char*)>("Knows");
            for (int other = 0; other < 3; ++other)
                EXPECT_EQ(knows(("{own" + std::to_string(other + 1) + "}").c_str()), other == i);
            EXPECT_TRUE(*libraries[i].Get<const bool*>(
                "_ZN5Korvo7Runtime14TStaticFactoryI7CSharedS2_E10registeredE"));
            libraries[i].Get<void (*)(bool*)>("TellWhenUnloaded")(&unloaded[i]);
        }
        for (int i : {1, 0, 2}) {
            EXPECT_TRUE(FreeLibrary(libraries[i].module));
            EXPECT_TRUE(unloaded[i]) << files[i];
        }
        EXPECT_FALSE(GetModuleHandleA(libraries[0].path.c_str()));
    }
}

TEST(Libraries, AreFoundByAnyAddressInside) {
    const SLibrary library(files[0]);
    const void* addresses[] = {library.Get<const void* (*)()>("GetDataAddress")(),
                               reinterpret_cast<const void*>(GetProcAddress(library.module, "Knows"))};
    for (const void* address : addresses) {
        MEMORY_BASIC_INFORMATION information = {};
        EXPECT_EQ(VirtualQuery(address, &information, sizeof information), sizeof information);
        EXPECT_EQ(information.AllocationBase, library.module);
    }
    char path[2048];
    EXPECT_GT(GetModuleFileNameA(library.module, path, sizeof path), 0u);
    EXPECT_STREQ(path, library.path.c_str());
    EXPECT_EQ(GetModuleFileNameA(library.module, path, 10), 9u);
    EXPECT_EQ(path, library.path.substr(0, 9));
    EXPECT_EQ(GetModuleHandleA(library.path.c_str()), library.module);

    using Korvo::Core::CModuleInfo;
    const std::unique_ptr<CModuleInfo> info(library.Get<CModuleInfo* (*)()>("CreateModuleInfo")());
    EXPECT_EQ(info->GetHandle(), library.module);
    EXPECT_EQ(info->GetPath(), library.path);
    EXPECT_STREQ(info->GetFileName(), "libstandin_1.so");
    EXPECT_EQ(CModuleInfo::GetCurrentModule().GetHandle(), CModuleInfo(nullptr).GetHandle());

    // The program itself.
    EXPECT_GT(GetModuleFileNameA(nullptr, path, sizeof path), 0u);
    EXPECT_EQ(path[1], ':');
    EXPECT_NE(GetModuleHandleA(nullptr), library.module);
    FreeLibrary(library.module);
    EXPECT_FALSE(LoadLibraryA("Z:\\no\\such.so"));
    EXPECT_EQ(GetLastError(), ERROR_MOD_NOT_FOUND);
}
