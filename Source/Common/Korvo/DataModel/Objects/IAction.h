// A named command that can be switched off: what skins bind to buttons and menus.
#pragma once

#include "Korvo/Core/ICommand.h"
#include "Korvo/Core/IEnable.h"
#include "Korvo/DataModel/Objects/Infos/IObjectInfos.h"

namespace Korvo::DataModel::Objects {

class IConstAction : public virtual Core::IConstEnable, public virtual Core::ICommand {
public:
    static const char* ClassId() { return "{4C631B07-8FDD-4987-9124-736B79C0F3E0}"; }
    virtual const IConstActionInfo& GetInfo() const = 0;
};

class IAction : public virtual IConstAction, public virtual Core::IEnable {};

} // namespace Korvo::DataModel::Objects
