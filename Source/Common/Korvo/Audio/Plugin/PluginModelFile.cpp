#include "Korvo/Audio/Plugin/PluginModelFile.h"

#include "Korvo/SkinEngine/CSkinModelFactory.h"
#include "Korvo/SkinEngine/Model/ModelImports.h"

namespace Korvo::Audio::Plugin {

bool ParsePluginModelFile(Core::IMessageLog& log, SkinEngine::ISkinModel& model, const char* file,
                          const IPluginGUIConnections& connections, const SPluginListeners& listeners,
                          SkinEngine::ISkinModel* importSource) {
    SkinEngine::CSkinParser parser(&log);
    SkinEngine::CSkinModelFactory factory(&log, &parser, &model, nullptr);
    ExposePluginConstants(factory.GetPredefinedVariables(), connections);
    if (!factory.PreParse(file)) return false;
    ExposePluginObjects(connections, model, model.GetExposure(), listeners);
    if (importSource) SkinEngine::ImportExposedObjects(model, *importSource, model.GetExposure());
    return factory.Parse(file);
}

} // namespace Korvo::Audio::Plugin
