// What gives a skin its structure: groups, tables and framed boxes, and the fonts that its texts use.
#include "Korvo/DataModel/GUIWidgets/CGUIImageGroupBox.h"
#include "Korvo/Graphics/PrivateFonts.h"
#include "Korvo/Layout/CGroupLayoutCell.h"
#include "Korvo/Layout/CTableLayoutCell.h"
#include "Korvo/SkinEngine/Builder/ImageAttributes.h"
#include "Korvo/SkinEngine/Builder/LayoutCells.h"
#include "Korvo/SkinEngine/Builder/WidgetAttributes.h"
#include "Korvo/SkinEngine/Elements/ElementFamilies.h"

#include <nativefile.h>

namespace Korvo::SkinEngine {

using namespace Layout;
using IAttributes = SSkinElement::IAttributes;

namespace {

// False when there is no such picture.
bool SetPartFromAttribute(CSkinUIElementsHandler& handler, const IAttributes& attributes, const char* suffix,
                          DataModel::GUIWidgets::CImageGroupBoxGraphics& box, int part) {
    // The suffix picks one of the frame's pictures: with "image" as "box.png", "_top" stands for
    // "box_top.png".
    const SLoadedImage loaded = LoadImageAttribute(handler, attributes, {"image", suffix});
    // Pictures with an alpha channel go through a setter of their own. Without a picture the part
    // is left untouched.
    if (loaded.image && loaded.hasAlpha)
        box.SetPartAlphaImage(part, *loaded.image, loaded.hitMask.get());
    else if (loaded.image)
        box.SetPartImage(part, *loaded.image, loaded.hitMask.get());
    return loaded.image != nullptr;
}

// A direction that "width" or "height" gives doesn't fit the content any more.
void ReadGroupSize(const IAttributes& attributes, IGroupLayoutCell& cell) {
    // Here -1 marks a direction that isn't given. With only "width" 300, the cell is fixed to 300
    // across and still fits its content in height, with the size {300, -1}.
    const int width = ReadPixels(attributes, "width", -1), height = ReadPixels(attributes, "height", -1);
    cell.SetFitWidth(width == -1);
    cell.SetFitHeight(height == -1);
    cell.SetFixedSize({width, height});
}

bool OpenGroupLayoutCell(CSkinUIElementsHandler& handler, const IAttributes& attributes, ELayoutType type) {
    // "margin" serves as the default for both directions: 10 with "h_margin" 4 gives 4 at the
    // sides and 10 above and below.
    const int margin = ReadPixels(attributes, "margin", 0);
    auto cell = std::make_unique<CGroupLayoutCell>(0, 0, ReadPixels(attributes, "h_margin", margin),
                                                   ReadPixels(attributes, "v_margin", margin),
                                                   ReadPixels(attributes, "spacing", 0), type);
    // Layout and size are read into the cell before it is moved. A failure here is kept for the
    // return value, but doesn't stop the cell from being added.
    const bool result = ReadLayout(handler, attributes, *cell);
    ReadGroupSize(attributes, *cell);
    return AddLayoutCell(handler, attributes, std::move(cell)) && result;
}

bool OnColumn(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    return OpenGroupLayoutCell(handler, attributes, LayoutColumn);
}
bool OnRow(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    return OpenGroupLayoutCell(handler, attributes, LayoutRow);
}
bool OnLayerStack(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    return OpenGroupLayoutCell(handler, attributes, LayoutStack);
}
bool OnCell(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    // The only one of the four whose direction comes from the skin; the others fix it by their
    // name.
    return OpenGroupLayoutCell(handler, attributes, static_cast<ELayoutType>(ReadLayoutType(attributes)));
}

bool OnTable(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    const int margin = ReadPixels(attributes, "margin", 0);
    const int spacing = ReadPixels(attributes, "spacing", 0);
    // The separate spacings win over "spacing" where they are given: "spacing" 5 with "v_spacing"
    // 0 gives 5 between columns and 0 between rows.
    const int hSpacing = ReadPixels(attributes, "h_spacing", -1);
    const int vSpacing = ReadPixels(attributes, "v_spacing", -1);
    auto table = std::make_unique<CTableLayoutCell>(
        ReadPixels(attributes, "h_margin", margin), ReadPixels(attributes, "v_margin", margin),
        hSpacing == -1 ? spacing : hSpacing, vSpacing == -1 ? spacing : vSpacing);
    ReadMargins(handler, attributes, *table);
    ReadGroupSize(attributes, *table);
    // The state keeps a plain pointer for the TABLE_ROW elements that follow. It must be taken
    // before the move, after which table.get() is null; the table itself stays at the same
    // address.
    handler.GetState().table = table.get();
    // A new table has no row yet. OnTableRow sets this to true.
    handler.GetState().isInRow = false;
    return AddLayoutCell(handler, attributes, std::move(table));
}

// Its cells go into the table, which places them in its current row.
bool OnTableRow(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    // Rows aren't cells of their own: they are added to the table that OnTable left in the state,
    // and without one the element fails.
    CTableLayoutCell* table = handler.GetState().table;
    if (!table) {
        handler.Log(0, "Cannot TABLE_ROW element outside a TABLE element.");
        return false;
    }
    const float relativeHeight = ReadRelativeSize(attributes, "height");
    // A height is either relative or in pixels. A negative relative height means there is none,
    // and only then are the pixels read; otherwise -1 is passed for them.
    table->AddRow(relativeHeight, relativeHeight < 0 ? ReadPixels(attributes, "height", -1) : -1);
    handler.GetState().isInRow = true;
    // Must follow AddRow, so that the current row is the new one.
    if (handler.IsInRootTable()) handler.GetSkinUI().AdoptRootRow(*table->GetCurrentRow());
    return true;
}

// Its frame comes from up to nine pictures, and what stands in the element lies in it.
bool OnImageGroupBox(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    using TGraphics = DataModel::GUIWidgets::CImageGroupBoxGraphics;
    auto box = std::make_unique<DataModel::GUIWidgets::CGUIImageGroupBox>();
    // Links each suffix of the file name to its part of the frame. A new part needs a line here.
    constexpr struct {
        const char* suffix;
        int part;
    } parts[] = {
        {"_top_left", TGraphics::TopLeft},
        {"_top", TGraphics::Top},
        {"_top_right", TGraphics::TopRight},
        {"_left", TGraphics::Left},
        {"_center", TGraphics::Centre},
        {"_right", TGraphics::Right},
        {"_bottom_left", TGraphics::BottomLeft},
        {"_bottom", TGraphics::Bottom},
        {"_bottom_right", TGraphics::BottomRight},
    };
    bool hasFrame = false;
    // The operator |= calls the function for every part, even after one has been found, which ||
    // would not.
    for (const auto& part : parts)
        hasFrame |= SetPartFromAttribute(handler, attributes, part.suffix, box->GetGraphics(), part.part);
    Core::CCharString file(attributes.GetValue("image"));
    file.InsertBeforeExtension("_top");
    // A frame may lack some of its parts without this message, which appears only when none could
    // be loaded. It names the top picture as an example, and the box is still added, with its
    // content.
    if (!hasFrame && file != "")
        handler.Log(1, "'" + std::string(file) + "': could not load image, nor the others of the frame.");
    const SWidgetSize size = ReadWidgetSize(attributes);
    box->SetSize(size.size);
    return ReadWidgetOptions(handler, attributes, std::move(box), size, false);
}

bool OnLoadFont(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    // The path is owned here, so it is freed on each way out.
    const std::unique_ptr<char[]> path(handler.GetParser().GetFilePathAttribute(attributes, "file"));
    if (!path) {
        handler.Log(0, "Cannot load font. \"file\" attribute missing.");
        return false;
    }
    // The file is counted before it is opened, and a refusal ends the element without adding a
    // font.
    if (!handler.GetParser().CountFile()) return false;
    // Several skins may use the same font: each takes back what it has added.
    if (!Graphics::AddPrivateFontResource(path.get())) {
        handler.Log(0, "Could not load font " + NativeFile::GetShownPath(path.get()));
        return false;
    }
    // Noted only after the font was really added, so that the skin takes back no more than it has
    // added itself.
    handler.GetSkinUI().AddFontFile(path.get());
    return true;
}

} // namespace

TSkinElements GetLayoutElements() {
    // None of these elements is tied to a parameter, so the third text is left out throughout.
    return {
        {"LOAD_FONT", &OnLoadFont},
        {"COLUMN", &OnColumn},
        {"ROW", &OnRow},
        {"CELL", &OnCell},
        {"TABLE_ROW", &OnTableRow},
        {"LAYER_STACK", &OnLayerStack},
        {"TABLE", &OnTable},
        {"IMAGE_GROUP_BOX", &OnImageGroupBox},
    };
}

} // namespace Korvo::SkinEngine
