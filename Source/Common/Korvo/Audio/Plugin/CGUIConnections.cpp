#include "Korvo/Audio/Plugin/CGUIConnections.h"

namespace Korvo::Audio::Plugin {

void GetPluginGUIConnections(const IPluginGUIConnections* source, CGUIConnections& target) {
    SGUIConnections pointers;
    if (source) {
        pointers.productInfo = source->GetProductInfo();
        pointers.audioIO = source->GetAudioIO();
        pointers.inputParams = source->GetInputParams();
        pointers.outputParams = source->GetOutputParams();
        pointers.outputCurves = source->GetOutputCurves();
        pointers.outputStrings = source->GetOutputStrings();
        pointers.outputSurfaces = source->GetOutputSurfaces();
        pointers.model = source->GetModel();
        pointers.pluginState = source->GetPluginState();
        pointers.history = source->GetHistory();
        pointers.midiController = source->GetMIDIController();
        pointers.defaultSettings = source->GetDefaultSettings();
        pointers.midiInputUseDefault = source->GetMIDIInputUseDefault();
        pointers.midiOutputUseDefault = source->GetMIDIOutputUseDefault();
        pointers.automationOutputUseDefault = source->GetAutomationOutputUseDefault();
        pointers.presets = source->GetPresets();
        pointers.dataPath = source->GetDataPath();
    }
    target = CGUIConnections(pointers);
}

} // namespace Korvo::Audio::Plugin
