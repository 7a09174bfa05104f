#include "Korvo/Audio/Plugin/Settings/CMIDICCSettingsPane.h"

#include "Korvo/DataModel/GUIWidgets/CGUIParamTextControl.h"
#include "Korvo/DataModel/GUIWidgets/Native/CGUISysParamCheckBox.h"
#include "Korvo/DataModel/GUIWidgets/Native/CGUISysParamDropDownList.h"
#include "Korvo/DataModel/GUIWidgets/Native/TextEditBoxes.h"
#include "Korvo/DataModel/Objects/CCaptureParam.h"
#include "Korvo/DataModel/Objects/Links/CMultipleCaptureParamLink.h"
#include "Korvo/GUI/CCursor.h"

#include <algorithm>
#include <list>
#include <string>

namespace Korvo::Audio::Plugin {

using namespace DataModel::GUIWidgets;
using DataModel::Objects::CCaptureParam;
using DataModel::Objects::CMultipleCaptureParamLink;
using DataModel::Objects::CParamInfo;
using DataModel::Objects::EParamType;
using DataModel::Objects::EParamValueCurve;
using DataModel::Objects::IConstParamInfo;

namespace {

constexpr float MaxChannel = 16, MaxController = 127;

// In the order of EParamValueCurve.
constexpr const char* CurveNames[] = {"Fast 5", "Fast 4", "Fast 3", "Fast 2", "Fast 1", "Fast",  "Linear",
                                      "Slow",   "Slow 1", "Slow 2", "Slow 3", "Slow 4", "Slow 5"};
static_assert(std::size(CurveNames) == DataModel::Objects::ValueCurvesCount);

CParamInfo MakeCurveInfo() {
    return MakeSettingInfo(EParamType::Integer, 0, std::size(CurveNames) - 1,
                           DataModel::Objects::ValueCurveLinear);
}

class CNumberBox : public CGUISysParamTextEditBox {
public:
    explicit CNumberBox(DataModel::Objects::ICaptureParam& param) : CGUISysParamTextEditBox(&param) {
        SetSize({30, 20});
        GetTextControl().GetFormatter().SetNumberFormat("%.0f");
        GetTextControl().GetFormatter().SetTextTemplate("{value}");
    }
};

class CCurveList : public CGUISysParamDropDownList {
public:
    explicit CCurveList(DataModel::Objects::ICaptureParam& param) : CGUISysParamDropDownList(&param) {
        SetSize({72, 22});
    }
    void Fill(const Graphics::IFont& font) {
        constexpr int LongestName = 7;
        SetFont(font);
        InitStorage(std::size(CurveNames) * LongestName);
        for (const char* name : CurveNames)
            AddString(name);
        InvalidateAll();
    }
};

// One end of the range that a controller covers, in the parameter's own unit. Dragged and typed like any
// value of the plug-in.
class CRangeText : public CGUIParamTextControl {
public:
    CRangeText(DataModel::Objects::ICaptureParam& param, const char* unit)
        : CGUIParamTextControl(&param, true) {
        constexpr int PixelRange = 100;
        SetPixelRange(PixelRange);
        SetCursor(GUI::CCursor::FromSystemCursor(GUI::CursorSizeVertical).get());
        GetTextViewer().GetFormatter().SetTextTemplate(unit && *unit ? "{text_value} {unit}"
                                                                     : "{text_value}");
        GetGraphics().SetStateTextColor(PushableWidget::Disabled,
                                        Graphics::CColor::FromColorRef(GetSysColor(COLOR_GRAYTEXT)));
    }
    void Fit(const Graphics::IFont& font) {
        constexpr int Width = 70;
        GetGraphics().SetFont(font);
        GetGraphics().SetTextFormat(
            {Graphics::CTextFormat::SingleLine, Core::Align::VAlignCenter, Core::Align::HAlignRight});
        GetGraphics().SetAutoSize(false, true);
        SetSize({Width, GetSize().y});
    }
};

} // namespace

// All that one row shows and edits.
struct CMIDICCSettingsPane::CRow {
    template <class T>
    using TParam = TSettingParam<IMIDICCSetting, T>;

    CRow(IMIDICCSetting& setting, const IConstParamInfo& info, const CParamInfo& channelInfo,
         IConstMIDICCMessage& lastMessage)
        : last(lastMessage),
          channel(setting, channelInfo, &IMIDICCSetting::GetChannel, &IMIDICCSetting::SetChannel),
          number(setting, MakeSettingInfo(EParamType::Integer, 0, MaxController, 0),
                 &IMIDICCSetting::GetCCNumber, &IMIDICCSetting::SetCCNumber),
          isEnabled(setting, MakeSwitchInfo(), &Core::IEnable::IsEnabled, &Core::IEnable::Enable),
          curve(setting, MakeCurveInfo(), &IMIDICCSetting::GetCurve, &IMIDICCSetting::SetCurve),
          min(setting, MakeRangeInfo(info, "Min ", info.GetMin()), &IMIDICCSetting::GetMin,
              &IMIDICCSetting::SetMin),
          max(setting, MakeRangeInfo(info, "Max ", info.GetMax()), &IMIDICCSetting::GetMax,
              &IMIDICCSetting::SetMax),
          minText(min, info.GetUnit()),
          maxText(max, info.GetUnit()) {
        learn.GetInfo().CopyFrom(MakeSwitchInfo());
        learnButton.SetPushLike(true);
        learnButton.SetText("Learn");
        learnButton.SetSize({60, 25});
    }

    static CParamInfo MakeRangeInfo(const IConstParamInfo& info, const char* prefix, float defaultValue) {
        CParamInfo range(info);
        range.SetName((std::string(prefix) + info.GetName()).c_str());
        range.SetDefault(defaultValue);
        return range;
    }

    // Takes the last message at once, and each one that follows. Its channel is 0 before the first one.
    void Learn() {
        if (learn.GetValue() == 0 || last.GetChannel() == 0) return;
        channel.SetValue(static_cast<float>(last.GetChannel()));
        number.SetValue(static_cast<float>(last.GetControllerNumber()));
    }

    IConstMIDICCMessage& last;
    TParam<int> channel, number;
    TParam<bool> isEnabled;
    TParam<EParamValueCurve> curve;
    TParam<float> min, max;
    CCaptureParam learn;
    Core::TReaction<CRow> onLearn{learn.GetValueChangedEventProvider(), this, &CRow::Learn};
    Core::TReaction<CRow> onMessage{last.GetChangedEvents(), this, &CRow::Learn};

    CNumberBox channelBox{channel}, numberBox{number};
    CGUISysParamCheckBox enableBox{&isEnabled}, learnButton{&learn};
    CCurveList curveList{curve};
    CRangeText minText, maxText;
};

// Goes in the opposite order: the links before what they write into.
struct CMIDICCSettingsPane::CTable {
    // What is set here is written into all rows; they never change it.
    struct CMaster {
        explicit CMaster(const CParamInfo& info) {
            param.GetInfo().CopyFrom(info);
            param.SetValue(info.GetDefault());
            link.SetTriggerOnModify(true);
            link.AddSource(&param);
            link.Enable(true);
        }
        CCaptureParam param;
        CMultipleCaptureParamLink link;
    };

    CTable(IConstMIDICCMessage& lastMessage, float minChannel)
        : last(lastMessage),
          channel(MakeSettingInfo(EParamType::Integer, minChannel, MaxChannel, minChannel)) {
        oneLearns.SetTriggerOnModify(true);
        oneLearns.SetMuxFunction(DataModel::Objects::MuxZero);
        oneLearns.Enable(true);
    }

    void AddRow(IMIDICCSetting& setting, const IConstParamInfo& info) {
        CRow& row = rows.emplace_back(setting, info, channel.param.GetInfo(), last);
        channel.link.AddTarget(&row.channel);
        isEnabled.link.AddTarget(&row.isEnabled);
        curve.link.AddTarget(&row.curve);
        oneLearns.AddSource(&row.learn);
        oneLearns.AddTarget(&row.learn);
    }

    IConstMIDICCMessage& last;
    std::list<CRow> rows;
    CMaster channel, isEnabled{MakeSwitchInfo()}, curve{MakeCurveInfo()};
    CNumberBox channelBox{channel.param};
    CGUISysParamCheckBox enableBox{&isEnabled.param};
    CCurveList curveList{curve.param};
    CMultipleCaptureParamLink oneLearns; // a switch that changes turns all others off
};

CMIDICCSettingsPane::CMIDICCSettingsPane(EDirection direction, IConstMIDICCMessage& lastMessage,
                                         const IConstParams& params, IMIDICCSettings& settings,
                                         Core::TIValue<bool>* useGlobal)
    : CSettingsPane(useGlobal),
      direction_(direction),
      lastMessage_(lastMessage),
      params_(params),
      settings_(settings) {
    SetLineSteps(HorizontalStep, VerticalStep);
}

CMIDICCSettingsPane::~CMIDICCSettingsPane() = default;

void CMIDICCSettingsPane::BuildLayout(Layout::CGroupLayoutCell& page) {
    table_ = std::make_unique<CTable>(lastMessage_, direction_ == Input ? 0 : 1);
    const int count = std::min(settings_.GetCount(), params_.GetCount());
    for (int i = 0; i < count; ++i)
        table_->AddRow(*settings_.GetAt(i), params_.GetAt(i)->GetInfo());

    page.SetSpacing(15);
    AddUseGlobalRow(page, "Use global setting");
    const CFonts fonts;
    Layout::CTableLayoutCell& table = AddTable(page);
    AddHeaderRow(table, fonts);
    table.AddRow();
    AddMasterRow(table, fonts);
    table.AddRow(-1, 5);
    int index = 0;
    for (CRow& row : table_->rows)
        AddRow(table, fonts, params_.GetAt(index++)->GetInfo().GetName(), row);
}

void CMIDICCSettingsPane::AddHeaderRow(Layout::CTableLayoutCell& table, const CFonts& fonts) {
    Layout::ILayoutCell* const cells[] = {
        MakeLabel("Parameter Name", fonts.header),
        MakeGap(),
        MakeHeader("Channel", fonts.header, direction_ == Input ? "(0-16)" : "(1-16)", fonts.row),
        MakeHeader("CC", fonts.header, "(0-127)", fonts.row),
        MakeHeader("Enable", fonts.header, "MIDI", fonts.header),
        MakeGap(),
        MakeGap(),
        MakeGap(),
        MakeLabel("Response", fonts.header),
        MakeLabel("Min", fonts.header),
        MakeLabel("Max", fonts.header),
    };
    table.AddRow();
    for (Layout::ILayoutCell* cell : cells)
        table.AddCell(cell, AlignTop(), true);
}

void CMIDICCSettingsPane::AddMasterRow(Layout::CTableLayoutCell& table, const CFonts& fonts) {
    table.AddRow();
    table.AddCell(MakeLabel("All Parameters ", fonts.master), AlignLeft(), true);
    Layout::ILayoutCell* const cells[] = {
        MakeGap(), MakeCell(table_->channelBox), MakeGap(), MakeCell(table_->enableBox), MakeGap(), MakeGap(),
        MakeGap(), MakeCell(table_->curveList),
    };
    table_->curveList.Fill(fonts.row);
    for (Layout::ILayoutCell* cell : cells)
        table.AddCell(cell, {}, true);
}

void CMIDICCSettingsPane::AddRow(Layout::CTableLayoutCell& table, const CFonts& fonts, const char* name,
                                 CRow& row) {
    table.AddRow();
    table.AddCell(MakeLabel(name, fonts.row), AlignLeft(), true);
    row.minText.Fit(fonts.row);
    row.maxText.Fit(fonts.row);
    Layout::ILayoutCell* const cells[] = {
        MakeGap(),
        MakeCell(row.channelBox),
        MakeCell(row.numberBox),
        MakeCell(row.enableBox),
        MakeCell(row.learnButton),
        MakeGap(),
        MakeGap(),
        MakeCell(row.curveList),
        MakeCell(row.minText),
        MakeCell(row.maxText),
    };
    row.curveList.Fill(fonts.row);
    for (Layout::ILayoutCell* cell : cells)
        table.AddCell(cell, {}, true);
}

void CMIDICCSettingsPane::ClearLayout() { table_ = nullptr; }

} // namespace Korvo::Audio::Plugin
