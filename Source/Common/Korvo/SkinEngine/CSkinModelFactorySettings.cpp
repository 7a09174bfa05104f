// Settings of objects that skins can show and change as parameters, and the action.
#include "Korvo/CoreUtilities/TDestroyAdapter.h"
#include "Korvo/DataModel/Objects/CAction.h"
#include "Korvo/DataModel/Objects/CConstCaptureString.h"
#include "Korvo/SkinEngine/COpenUrlFunctionWrapperCommand.h"
#include "Korvo/SkinEngine/CSkinModelFactory.h"
#include "Korvo/SkinEngine/Model/PublishSwitch.h"
#include "Korvo/SkinEngine/Reader/TextHelpers.h"

namespace Korvo::SkinEngine {

using namespace DataModel;
using namespace DataModel::Objects;

bool CSkinModelFactory::PublishEnabledParam(Core::IEnable& object, const IAttributes& attributes,
                                            const char* prefix) {
    const std::string name = std::string(prefix ? prefix : "") + "enabled";
    object.Enable(!AttributeEquals(attributes, name.c_str(), "false"));
    const char* id = attributes.GetValue("id");
    if (!id || !*id) return true;
    return PublishSwitch(*model_, *exposure_, std::string(id) + "." + name, "disabled;enabled", object,
                         &Core::IEnable::IsEnabled, &Core::IEnable::Enable,
                         &object.GetEnabledEventProvider());
}

bool CSkinModelFactory::PublishReverseParam(const IAttributes& attributes, IReverse& object,
                                            const char* prefix) {
    const std::string name = std::string(prefix ? prefix : "") + "reverse";
    object.SetReverse(AttributeEquals(attributes, name.c_str(), "true"));
    const char* id = attributes.GetValue("id");
    if (!id || !*id) return true;
    return PublishSwitch(*model_, *exposure_, std::string(id) + "." + name, "normal;reverse", object,
                         &IReverse::IsReverse, &IReverse::SetReverse,
                         &object.GetReverseChangedEventProvider());
}

bool CSkinModelFactory::PublishRefreshTimeParam(const IAttributes& attributes, Core::IRefreshTime& object) {
    const int previous = object.GetRefreshTime();
    object.SetRefreshTime(GetIntAttribute(attributes, "refresh_time_ms", previous));
    const char* id = attributes.GetValue("id");
    if (!id || !*id) return true;
    const std::string name = std::string(id) + ".refresh_time_ms";
    const int flags = exposure_->GetParamFlags(name.c_str());
    if (!flags) return true;
    CParamInfo info(name.c_str(), EParamType::Float, 0, 1000000, static_cast<float>(previous), "ms", "");
    info.SetType(EParamType::Integer); // the text keeps its two decimals
    using TWrapper = TCaptureValueWrapper<Core::IRefreshTime, IConstParamInfo, CParamInfo, int, int>;
    return model_->AddParamDisconnectOnReset(
        name.c_str(),
        TWrapper::Create(object, info, &Core::IRefreshTime::GetRefreshTime,
                         &Core::IRefreshTime::SetRefreshTime, nullptr, nullptr),
        flags, true);
}

bool CSkinModelFactory::PublishAlive() {
    if (!exposure_->GetParamFlags("alive")) return true;
    const CParamInfo info("alive", EParamType::Boolean, 0, 1, 0, "", "", new CEnumToText("asleep;alive", 0));
    using TWrapper = TConstCaptureValueWrapper<Core::IConstEnable, IConstParamInfo, CParamInfo, bool>;
    return model_->AddConstParamDisconnectOnReset(
        "alive",
        TWrapper::Create(*model_, info, &Core::IConstEnable::IsEnabled, &model_->GetEnabledEventProvider()),
        7, true);
}

bool CSkinModelFactory::OnFunctionInvokeAction(const IAttributes& attributes) {
    const char* id = attributes.GetValue("id");
    if (!id || !*id) return Fail("Cannot create action, id field is empty.");
    if (!exposure_->IsExposed(id)) return true;
    const char* function = attributes.GetValue("function");
    if (!function || !*function) return Fail("Cannot create action, 'function' field is empty.");
    if (std::strcmp(function, "OpenUrl") != 0) return Fail(std::string(function) + ": unknown function");
    const char* url = attributes.GetValue("arg_url");
    if (!url) return Fail("Cannot create action, 'arg_url' field is empty.");

    auto* command = new COpenUrlFunctionWrapperCommand;
    model_->AddDisconnectable(command, false);
    if (IsLiteralAddress(url)) {
        auto* address = new CConstCaptureString(std::string(url + 1, std::strlen(url) - 2).c_str());
        model_->AdoptObject(new CoreUtilities::TDestroyAdapter<CConstCaptureString>(address));
        command->Connect(*address);
    } else {
        QueueLink(std::make_unique<TConnectByRefCommand<COpenUrlFunctionWrapperCommand, IConstCaptureString>>(
            objects_, command, &COpenUrlFunctionWrapperCommand::Connect, url));
    }
    model_->AddAction(id, new CAction(command, true), true);
    return true;
}

} // namespace Korvo::SkinEngine
