// One frame of a film strip for each position of a parameter, and one strip for each state of the widget
// (TState).
#pragma once

#include "Korvo/Core/TruncateToInt.h"
#include "Korvo/DataModel/Controls/IParamControl.h"
#include "Korvo/DataModel/GUIWidgets/Input/WidgetStates.h"
#include "Korvo/Graphics/Drawers/CMultiFilmStripDrawer.h"

#include <algorithm>

namespace Korvo::DataModel::GUIWidgets {

template <class TState>
class TFilmStripGraphics : public Graphics::CMultiFilmStripDrawer {
public:
    // Both outlive the graphics.
    TFilmStripGraphics(Controls::IParamViewer& viewer, Core::TIConstValue<TState>& state)
        : viewer_(viewer), state_(state) {
        GetCatalog().SetCount(TState::StatesCount);
        Update();
    }

    // The widget gets as many positions as there are frames.
    void SetImagesCount(int count) {
        count = std::clamp(count, 1, MaxImages);
        SetFrameCount(count);
        viewer_.SetStepsCount(count);
        Update();
        Invalidate();
    }
    void SetHorizontalStrip() { SetVertical(false); }
    void FitToImages() { UpdateSize(); }

private:
    static constexpr int MaxImages = 1 << 16;

    void Update() {
        SetFrame(Core::TruncateToInt(viewer_.GetValue() * (GetFrameCount() - 1) + 0.5f));
        SetStrip(state_.GetValue());
    }

    Controls::IParamViewer& viewer_;
    Core::TIConstValue<TState>& state_;
    using TReaction = Core::TReaction<TFilmStripGraphics>;
    TReaction followValue_{viewer_.GetPositionChangedEventProvider(), this, &TFilmStripGraphics::Update};
    TReaction followState_{state_.GetValueChangedEventProvider(), this, &TFilmStripGraphics::Update};
};

using CParamKnobGraphics = TFilmStripGraphics<PushableWidget::EStateValue>;
using CGUIImageParamMeterGraphics = TFilmStripGraphics<InactiveWidget::EStateValue>;

} // namespace Korvo::DataModel::GUIWidgets
