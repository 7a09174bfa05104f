/*
 * Compares null as the empty text, and stores a new text before announcing it.
 */
#include "Korvo/DataModel/Objects/CCaptureString.h"

namespace Korvo::DataModel::Objects {

void CCaptureString::SetValue(const char* text) {
    if (text_ == (text ? text : "")) return;
    StoreValue(text);
    changed_.Notify();
}

} // namespace Korvo::DataModel::Objects
