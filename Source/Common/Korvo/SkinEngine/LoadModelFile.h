// Reads the files that models stand in.
#pragma once

#include "Korvo/SkinEngine/Model/ISkinModel.h"

namespace Korvo::SkinEngine {

// Reads a file whose root is MODEL, on the calling thread. After a failure the model keeps what there was
// until then.
bool LoadModelFile(Core::IMessageLog* log, const char* path, ISkinModel& model);

} // namespace Korvo::SkinEngine
