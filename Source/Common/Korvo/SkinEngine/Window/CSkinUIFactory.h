// Reads a skin file into its window, in two passes: the first one only finds out which objects the skin
// names, so that whoever opens it can publish those; the second one builds. See CGUISkinWindow.
#pragma once

#include "Korvo/SkinEngine/Builder/CSkinUIElementsHandler.h"
#include "Korvo/SkinEngine/Window/ISkinWindow.h"

namespace Korvo::SkinEngine {

class CSkinUIFactory {
public:
    using IAttributes = Containers::IConstNamedAttributes;

    // Owns none of them.
    CSkinUIFactory(ISkinWindow& window, Core::IMessageLog& log, CSkinParser& parser,
                   GUI::CResourcesManager& resources);
    CSkinUIFactory(const CSkinUIFactory&) = delete;
    CSkinUIFactory& operator=(const CSkinUIFactory&) = delete;

    Containers::INamedAttributes& GetPredefinedVariables() {
        return handler_.GetModelFactory().GetPredefinedVariables();
    }
    bool PreParse(const char* path);
    bool LoadSkin(const char* path); // both passes, unless the first one has just been made
    void Reset();                    // after each load

private:
    void StartPass();
    bool OnSkinStart(const IAttributes& attributes);
    bool OnSkinEnd() { return handler_.BuildWidgets(); }
    void ReadTexts(const IAttributes& attributes);
    bool AddWindow(const IAttributes& attributes);
    bool PublishWindow(const IAttributes& attributes);

    ISkinWindow& window_;
    Core::IMessageLog& log_;
    CSkinParser& parser_;
    CSkinUIElementsHandler handler_;
    bool isPreParsed_ = false;
};

} // namespace Korvo::SkinEngine
