/*
 * Publishes the pressed state of a pushable widget as a Boolean parameter called "pushed", whose
 * two values read "up" and "down", and returns whether publishing succeeded.
 */
#include "Korvo/SkinEngine/Elements/PushedParam.h"

#include "Korvo/SkinEngine/Builder/ElementProperties.h"

namespace Korvo::SkinEngine {

bool PublishPushedParam(CSkinUIElementsHandler& handler, const SSkinElement::IAttributes& attributes,
                        DataModel::GUIWidgets::CPushableWidgetState& state) {
    using TState = DataModel::GUIWidgets::CPushableWidgetState;
    // The null stands in the setter's place, so skins can watch the state but not change it.
    static const TProperty<TState> properties[] = {
        {{"pushed", "Pushed", EParamType::Boolean, 0, 1, "up;down"},
         &TState::IsPushed,
         nullptr,
         &TState::GetValueChangedEventProvider},
    };
    return PublishProperties(handler, attributes, "", properties, state);
}

} // namespace Korvo::SkinEngine
