// Objects of one model that others see under its name: "plugin.gain". All of these run on the calling thread.
#pragma once

#include "Korvo/SkinEngine/Model/ISkinModel.h"

namespace Korvo::SkinEngine {

// Both import what the source exposes and the filter, which may be null, contains. False when a name is
// taken; the other objects are imported all the same.

// Between models of the same thread: the objects themselves, which the source keeps.
bool ImportExposedObjects(ISkinModel& target, ISkinModel& source, ISkinModelExposure* filter);
// Between threads: proxies that the target owns. Called on the target's thread, while the source doesn't
// change; the source's thread has to run for as long as the target has them. The proxies follow the
// descriptions too: models may change limits ("gain.max") and the texts of enumerations ("mode.enum_values")
// meanwhile.
bool ImportModelObjects(ISkinModel& target, ISkinModel& source, ISkinModelExposure* filter);

// Takes the objects of one model out of another one that they had joined.
void RemoveModelObjects(ISkinModel& from, ISkinModel& to);

} // namespace Korvo::SkinEngine
