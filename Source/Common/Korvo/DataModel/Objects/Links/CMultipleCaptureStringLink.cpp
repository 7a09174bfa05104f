#include "Korvo/DataModel/Objects/Links/CMultipleCaptureStringLink.h"

namespace Korvo::DataModel::Objects {

namespace {

constexpr int MaxLength = 1 << 16;

} // namespace

void CMultipleCaptureStringLink::SetSeparator(const char* separator) {
    if (separator_ == separator) return;
    separator_ = separator;
    UpdateAfterSetting();
}

void CMultipleCaptureStringLink::Update(IConstCaptureString*) {
    Core::CCharString joined;
    bool isFirst = true;
    ForEachSource([&](const IConstCaptureString& source) {
        if (!isFirst) joined.Append(separator_, false);
        isFirst = false;
        joined.Append(source.GetValue(), false);
    });
    if (joined.GetLength() > MaxLength) return; // a target that is a source as well grows with each update
    // The source that changed gets the joined text too when it is a target.
    ForEachTargetBut(nullptr, [&](ICaptureString& target) { target.SetValue(joined); });
}

} // namespace Korvo::DataModel::Objects
