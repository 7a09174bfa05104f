// Widgets that show a parameter and let the mouse through: a film strip, or a track that fills.
#pragma once

#include "Korvo/DataModel/Controls/CParamViewer.h"
#include "Korvo/DataModel/GUIWidgets/TFilmStripGraphics.h"
#include "Korvo/DataModel/GUIWidgets/TGUISkinParamLinearMeterGraphics.h"
#include "Korvo/GUI/LightWidgets/CLightWidget.h"

namespace Korvo::DataModel::GUIWidgets {

class CGUIImageParamMeter : public GUI::CLightWidget {
public:
    explicit CGUIImageParamMeter(Objects::IConstCaptureParam* param) : viewer_(param) {
        graphics_.SetImagesCount(2);
        SetMouseSensitive(false);
    }

    Controls::CParamViewer& GetViewer() { return viewer_; }
    CGUIImageParamMeterGraphics& GetGraphics() override { return graphics_; }

private:
    Controls::CParamViewer viewer_;
    CInactiveWidgetState state_{*this};
    CGUIImageParamMeterGraphics graphics_{viewer_, state_};
    CGraphicsConnection connection_{*this};
};

class CGUIImageParamLinearMeterGraphics
    : public TGUISkinParamLinearMeterGraphics<GUI::IWidgetBase::EWidgetState, InactiveWidget::StatesCount> {
public:
    CGUIImageParamLinearMeterGraphics(Controls::IParamViewer& viewer,
                                      Core::TIConstValue<GUI::IWidgetBase::EWidgetState>& state)
        : TGUISkinParamLinearMeterGraphics(viewer, state) {
        UpdateState();
        UpdateValue();
    }

protected:
    int MapState(GUI::IWidgetBase::EWidgetState state) const override {
        return state == GUI::IWidgetBase::StateDisabled ? InactiveWidget::Disabled : InactiveWidget::Enabled;
    }
};

class CGUIImageParamLinearMeter : public GUI::CLightWidget {
public:
    explicit CGUIImageParamLinearMeter(Objects::IConstCaptureParam* param) : viewer_(param) {
        SetMouseSensitive(false);
    }

    Controls::CParamViewer& GetViewer() { return viewer_; }
    CGUIImageParamLinearMeterGraphics& GetGraphics() override { return graphics_; }

private:
    Controls::CParamViewer viewer_;
    CGUIImageParamLinearMeterGraphics graphics_{viewer_, GetWidgetState()};
    CGraphicsConnection connection_{*this};
};

} // namespace Korvo::DataModel::GUIWidgets
