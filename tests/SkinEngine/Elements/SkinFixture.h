// A skin in a window, and a person who uses it.
//
//     class KnobElementTest : public SkinTest {};
//     TEST_F(KnobElementTest, FollowsItsParameter) {
//         WriteStrip("knob.png", {20, 20}, 3);
//         Load("<PARAM id='p' max='1'/><IMAGE_PARAM_KNOB param_id='p' image='knob.png' images_count='3'/>");
//         Drag({10, 10}, {10, -50});
//         EXPECT_EQ(Get("p"), 1);
//
// What a skin publishes of its widgets exists when the skin names it, or the test does: Name("knob.opacity").
#pragma once

#include "Korvo/SkinEngine/Model/ModelLookups.h"
#include "Korvo/SkinEngine/Window/CGUISkinWindow.h"
#include "tests/GUI/GUITesting.h"
#include "tests/SkinEngine/SkinFolder.h"

class SkinTest : public GUITest {
protected:
    SkinTest() { Desktop::TakeDialogRecords(); }

    void Name(const std::string& id) { names.push_back(id); } // for the skins that are loaded from now on

    // What stands in SKIN, and its attributes. Fails the test with the messages when the skin is refused.
    void Load(const std::string& content, const std::string& attributes = "") {
        EXPECT_TRUE(TryLoad(content, attributes)) << GetMessages();
    }
    bool TryLoad(const std::string& content, const std::string& attributes = "") {
        return LoadFile(folder.Write("skin.xml", "<SKIN " + attributes + ">" + content + "</SKIN>"));
    }
    bool LoadFile(const std::string& path) {
        window.Destroy();
        Korvo::SkinEngine::ISkinModelExposure* exposure = window.PreParseSkin(path.c_str());
        if (!exposure) return false;
        for (const std::string& id : names)
            exposure->Add(id.c_str());
        AddObjects(window.GetSkinUI().GetModel());
        const bool result = window.OpenSkin(path.c_str(), GetFrame());
        Settle();
        return result;
    }
    virtual void AddObjects(Korvo::SkinEngine::ISkinModel&) {} // that the skin doesn't make itself
    // The texts of the boxes that were shown since the last call.
    static std::string GetMessages() {
        std::string texts;
        for (const Desktop::DialogRecord& box : Desktop::TakeDialogRecords())
            texts += box.text + "\n";
        return texts;
    }

    // By identifier; a wrong one fails the test and gives the placeholder.
    Korvo::DataModel::Objects::IConstCaptureParam& Param(const std::string& id) {
        return Find<Korvo::DataModel::Objects::IConstCaptureParam>(
            id, window.GetSkinUI().GetModel().GetNotFoundParam());
    }
    float Get(const std::string& id) { return Param(id).GetValue(); }
    void Set(const std::string& id, float value) {
        Find<Korvo::DataModel::Objects::ICaptureParam>(id, window.GetSkinUI().GetModel().GetNotFoundParam())
            .SetValue(value);
        Settle();
    }
    bool Has(const std::string& id) { return window.GetSkinUI().GetModel().GetObjects().Find(id.c_str()); }

    // The tooltip that can be seen; null when there is none.
    HWND FindTip() const {
        for (HWND window = GetWindow(frame, GW_HWNDFIRST); window; window = GetWindow(window, GW_HWNDNEXT)) {
            char name[32] = {};
            GetClassNameA(window, name, sizeof(name));
            if (std::string(name) == "tooltips_class32" && IsWindowVisible(window)) return window;
        }
        return nullptr;
    }

    // Pictures for the skin. The frames of a strip lie below each other, from black to white.
    void WriteImage(const std::string& name, POINT size, uint32_t colour) {
        Save(name, size, [=](int) { return colour; });
    }
    void WriteStrip(const std::string& name, POINT frame, int count) {
        Save(name, {frame.x, frame.y * count},
             [=](int y) { return 0x010101u * static_cast<uint32_t>(255 * (y / frame.y) / (count - 1)); });
    }

    SkinFolder folder;
    Korvo::SkinEngine::CGUISkinWindow window;
    std::vector<std::string> names;

private:
    template <class T>
    T& Find(const std::string& id, T* placeholder) {
        T* object = Korvo::SkinEngine::FindById<T>(id.c_str(), window.GetSkinUI().GetModel().GetObjects());
        EXPECT_TRUE(object) << id;
        return object ? *object : *placeholder;
    }
    template <class TColour>
    void Save(const std::string& name, POINT size, const TColour& getColour) {
        Picture picture;
        picture.width = size.x;
        picture.height = size.y;
        for (int i = 0; i < size.x * size.y; ++i)
            picture.pixels.push_back(getColour(i / size.x));
        std::filesystem::create_directories((folder.root / name).parent_path());
        WritePicture(picture, (folder.root / name).string());
    }
};
