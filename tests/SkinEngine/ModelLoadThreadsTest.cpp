// Skins load on the user interface's thread while model files load on the message loop's.
#include <gtest/gtest.h>

#include "Korvo/CoreUtilities/CMemMessageLog.h"
#include "Korvo/Serialization/CMemDataObject.h"
#include "Korvo/SkinEngine/LoadModelFile.h"
#include "Korvo/SkinEngine/Model/CSkinModel.h"
#include "Korvo/SkinEngine/Model/ModelLookups.h"
#include "tests/Support/CommaLocale.h"
#include "tests/Support/ManualThreadInvoker.h"
#include "tests/Support/ManualTimerProvider.h"

#include <nativefile.h>

#include <thread>

using namespace Korvo;
using namespace Korvo::SkinEngine;

TEST(ModelLoadThreads, TwoThreadsLoadAgainAndAgain) {
    const CommaLocale comma;
    const std::string path = NativeFile::GetWindowsPath(TEST_FIXTURES "/monitor.model");
    // The two calls have only the path in common, and they only read it; each round builds its own
    // model and helpers. The volumes differ, 3.5 against 7.5 once saved, so a value that strayed
    // between threads would show.
    const auto load = [&path](float volume) {
        Serialization::CMemDataObject state;
        for (int i = 0; i < 20; ++i) {
            ManualTimerProvider timers;
            ManualThreadInvoker invoker;
            CoreUtilities::CMemMessageLog log;
            CSkinModel model(&timers, &invoker, &log);
            // A failed ASSERT leaves only the lambda, so the test still gets to join; destroying a
            // thread that wasn't joined would end the whole program.
            ASSERT_TRUE(LoadModelFile(&log, path.c_str(), model));
            auto* param = FindParamById("volume", model.GetObjects());
            auto* bands = FindCollectionById("bands", model.GetObjects());
            ASSERT_TRUE(param && bands);
            // The first round has nothing saved yet; each later one restores what the round before
            // it wrote.
            if (i > 0) {
                ASSERT_TRUE(model.DeSerialize(state));
                ASSERT_EQ(param->GetValue(), volume + 0.5f);
                ASSERT_EQ(bands->GetCount(), 5);
            }
            param->SetValue(volume + 0.5f);
            // Going down to 1 and back to 5 makes both threads change their collections at the
            // same time, and ends at the count that the next round expects.
            bands->SetCount(1);
            timers.Tick();
            bands->SetCount(5);
            ASSERT_TRUE(model.Serialize(state));
        }
    };
    std::thread other(load, 3.0f);
    load(7.0f);
    other.join();
}
