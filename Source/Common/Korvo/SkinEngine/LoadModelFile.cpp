#include "Korvo/SkinEngine/LoadModelFile.h"
#include "Korvo/SkinEngine/CSkinModelFactory.h"

namespace Korvo::SkinEngine {

bool LoadModelFile(Core::IMessageLog* log, const char* path, ISkinModel& model) {
    CSkinParser parser(log);
    CSkinModelFactory factory(log, &parser, &model, nullptr);
    return factory.Parse(path);
}

} // namespace Korvo::SkinEngine
