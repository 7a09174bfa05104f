// Opens the address or file that a text of the model names, as a double click on it would. The text is read
// when the command runs; without one, nothing happens.
#pragma once

#include "Korvo/Core/ICommand.h"
#include "Korvo/DataModel/Objects/CaptureObjects.h"

namespace Korvo::SkinEngine {

// Skins write an address between single quotes; anything else is the identifier of a text.
bool IsLiteralAddress(const char* text);

class COpenUrlFunctionWrapperCommand
    : public virtual Core::ICommand,
      public virtual Core::IDisconnect,
      public virtual Core::TIConnect<DataModel::Objects::IConstCaptureString> {
public:
    void Execute() override;
    void Disconnect() override { address_ = nullptr; }
    void Connect(DataModel::Objects::IConstCaptureString& address) override { address_ = &address; }

private:
    DataModel::Objects::IConstCaptureString* address_ = nullptr;
};

} // namespace Korvo::SkinEngine
