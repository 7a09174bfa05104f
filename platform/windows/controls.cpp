/*
 * Gives RegisterStandardControls an empty body, so that calling it changes nothing.
 */
#include "controls.h"

void RegisterStandardControls() {}
