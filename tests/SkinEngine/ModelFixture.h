// A model that tests load from a file, or from the text between the tags of MODEL.
#pragma once

#include "Korvo/CoreUtilities/CMemMessageLog.h"
#include "Korvo/SkinEngine/CSkinModelFactory.h"
#include "Korvo/SkinEngine/Model/CSkinModel.h"
#include "Korvo/SkinEngine/Model/ModelLookups.h"
#include "SkinFolder.h"
#include "tests/Support/ManualClock.h"
#include "tests/Support/ManualThreadInvoker.h"
#include "tests/Support/ManualTimerProvider.h"

#include <gtest/gtest.h>

// One fixture holds one model and whatever that model needs to live. A test loads content, reads
// and writes objects by identifier, and may load again into the same model, so references got from
// an earlier load must not be kept.
class ModelFixture {
public:
    // The folder is deleted when this returns, so the file is there only while it is parsed.
    bool Load(const std::string& content) {
        SkinFolder folder;
        return LoadFile(folder.Write("test.model", "<MODEL>" + content + "</MODEL>"));
    }
    bool LoadFile(const std::string& path) {
        // What an earlier load left goes first; otherwise GetMessages would mix the messages of
        // two loads.
        model.DeleteAll();
        log.ClearAll();
        Korvo::SkinEngine::CSkinParser parser(&log);
        return Korvo::SkinEngine::CSkinModelFactory(&log, &parser, &model, nullptr).Parse(path.c_str());
    }

    // By identifier; a wrong one fails the test and gives the placeholder.
    Korvo::DataModel::Objects::IConstCaptureParam& Param(const char* id) {
        return Find<Korvo::DataModel::Objects::IConstCaptureParam>(id, model.GetNotFoundParam());
    }
    Korvo::DataModel::Objects::IConstCaptureCurve& Curve(const char* id) {
        return Find<Korvo::DataModel::Objects::IConstCaptureCurve>(id, model.GetNotFoundCurve());
    }
    Korvo::DataModel::Objects::IConstCaptureSurface& Surface(const char* id) {
        return Find<Korvo::DataModel::Objects::IConstCaptureSurface>(id, model.GetNotFoundSurface());
    }
    Korvo::DataModel::Objects::IConstCaptureString& String(const char* id) {
        return Find<Korvo::DataModel::Objects::IConstCaptureString>(id, model.GetNotFoundString());
    }
    float Get(const char* id) { return Param(id).GetValue(); }
    // Get is content with IConstCaptureParam, but SetValue needs ICaptureParam. With a wrong
    // identifier the value goes to the model's placeholder and the test goes on, marked as failed.
    void Set(const char* id, float value) {
        Find<Korvo::DataModel::Objects::ICaptureParam>(id, model.GetNotFoundParam()).SetValue(value);
    }
    std::string Text(const char* id) { return String(id).GetValue(); }
    void SetText(const char* id, const char* text) {
        Find<Korvo::DataModel::Objects::ICaptureString>(id, model.GetNotFoundString()).SetValue(text);
    }
    // Unlike the lookups above, this fails no test when the object is missing.
    bool Has(const char* id) { return model.GetObjects().Find(id); }

    // Errors and warnings, one a line: "0 Cannot create parameter, id field is empty.". The place isn't
    // repeated: all that Load gets stands in one line.
    std::string GetMessages() const {
        std::string text;
        // Types 0 and 1 pass and type 2, information, is left out.
        for (const auto& entry : log.GetEntries())
            if (entry.type < 2)
                text += std::to_string(entry.type) + " " +
                        WithoutPlace(static_cast<const char*>(entry.text), "test.model") + "\n";
        return text;
    }

    ManualClock clock;
    ManualTimerProvider timers;
    ManualThreadInvoker invoker;
    Korvo::CoreUtilities::CMemMessageLog log;
    // Must stay below the members whose addresses it takes: members are built in this order and
    // destroyed in reverse, so the model goes before its timers, invoker and log.
    Korvo::SkinEngine::CSkinModel model{&timers, &invoker, &log};

private:
    template <class T>
    T& Find(const char* id, T* placeholder) {
        T* object = Korvo::SkinEngine::FindById<T>(id, model.GetObjects());
        // EXPECT lets the function go on to return a reference; ASSERT can't stand in a function
        // that returns a value.
        EXPECT_TRUE(object) << id;
        return object ? *object : *placeholder;
    }
};
