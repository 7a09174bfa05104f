// The class of this folder that is created from its identifier.
#include "Korvo/Runtime/TStaticFactory.h"
#include "Korvo/Serialization/CDataBuffer.h"

KORVO_REGISTER(Korvo::Serialization::CDataBuffer);
