#include "Korvo/Audio/Plugin/CMIDICCSetting.h"
#include "Korvo/Runtime/TStaticFactory.h"

KORVO_REGISTER(Korvo::Audio::Plugin::CMIDICCSetting);
