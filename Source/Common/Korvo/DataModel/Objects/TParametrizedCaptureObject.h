// A parameter, curve or surface made of formula text whose free names are bound to other model objects. It
// changes whenever one of them does. An object that depends on the formula itself, or that has grown beyond
// all measure, is not let in.
#pragma once

#include "Korvo/Core/CCharString.h"
#include "Korvo/DataModel/Objects/CaptureObjects.h"
#include "Korvo/DataModel/Objects/CCaptureCurve.h"
#include "Korvo/DataModel/Objects/CCaptureSurface.h"
#include "Korvo/DataModel/Objects/CConstantToCaptureParamAdapter.h"
#include "Korvo/DataModel/TObservedObject.h"
#include "Korvo/Math/TIParametrizedFunction.h"

#include <memory>
#include <set>
#include <type_traits>
#include <unordered_map>

namespace Korvo::DataModel {

// Lets formula objects find out whether they would feed themselves. Objects are told apart by the address of
// the whole object.
class IFormulaObject {
public:
    using TVisited = std::set<const IFormulaObject*>;
    virtual bool DependsOn(const void* object, TVisited& visited) const = 0;
    virtual ~IFormulaObject() = default;
};

// F is the interface of the formula's function, TBase the model object that publishes it.
template <class F, class TBase, class TWrapper>
class TParametrizedCaptureObject : public TBase, public virtual TWrapper, public virtual IFormulaObject {
public:
    // Takes the function over.
    explicit TParametrizedCaptureObject(Math::TIParametrizedFunction<F>* parametrized)
        : TBase(parametrized->GetFunction(), false), parametrized_(parametrized) {}

    // Replace what was bound to the name. False when the object isn't let in.
    bool BindParam(const char* name, Objects::IConstCaptureParam& param) {
        return Bind(params_, name, param);
    }
    bool BindCurve(const char* name, Objects::IConstCaptureCurve& curve) {
        return Bind(curves_, name, curve);
    }
    bool BindSurface(const char* name, Objects::IConstCaptureSurface& surface) {
        return Bind(surfaces_, name, surface);
    }

    // The formula goes on with the last value of what was bound to the name.
    void Unbind(const char* name) {
        Release(params_, name);
        Release(curves_, name);
        Release(surfaces_, name);
    }

    void Disconnect() override {
        params_.clear();
        curves_.clear();
        surfaces_.clear();
        if (heldObjects_ == 0) return;
        heldObjects_ = 0;
        this->capture_.EndCapture();
    }

    // The gestures of the bound objects are told by events only.
    bool IsCaptured() const override { return false; }

    bool DependsOn(const void* object, TVisited& visited) const override {
        if (!visited.insert(this).second) return false;
        return HasPathTo(params_, object, visited) || HasPathTo(curves_, object, visited) ||
               HasPathTo(surfaces_, object, visited);
    }

private:
    template <class TObject>
    struct SBinding {
        SBinding(TParametrizedCaptureObject& owner, const char* boundName)
            : name(boundName),
              object([this, &owner] { owner.Push(*this); }, [&owner] { owner.OnBegin(); },
                     [&owner] { owner.OnEnd(); }) {}
        Core::CCharString name;
        TObservedObject<TObject> object;
    };
    template <class TObject>
    using TBindings = std::unordered_map<Core::CCharString, std::unique_ptr<SBinding<TObject>>,
                                         Core::CCharStringHash, Core::CCharStringEquals>;

    template <class TObject>
    bool Bind(TBindings<TObject>& bindings, const char* name, TObject& object) {
        Release(bindings, name);
        TVisited visited;
        const void* self = dynamic_cast<const void*>(this);
        if (IsOrDependsOn(object, self, visited)) return false;
        auto binding = std::make_unique<SBinding<TObject>>(*this, name);
        SBinding<TObject>& bound = *binding;
        bindings.emplace(name, std::move(binding));
        bound.object.Set(&object);
        const CCascade step; // one for all that follow this object
        Push(bound);
        return true;
    }

    template <class TObject>
    static void Release(TBindings<TObject>& bindings, const char* name) {
        const auto previous = bindings.find(name);
        if (previous == bindings.end()) return;
        previous->second->object.Set(nullptr); // a gesture on it ends here
        bindings.erase(previous);
    }

    template <class TObject>
    static bool IsOrDependsOn(const TObject& object, const void* sought, TVisited& visited) {
        if (dynamic_cast<const void*>(&object) == sought) return true;
        const auto* formula = dynamic_cast<const IFormulaObject*>(&object);
        return formula && formula->DependsOn(sought, visited);
    }
    template <class TObject>
    static bool HasPathTo(const TBindings<TObject>& bindings, const void* sought, TVisited& visited) {
        for (const auto& [name, binding] : bindings)
            if (binding->object.Get() && IsOrDependsOn(*binding->object.Get(), sought, visited)) return true;
        return false;
    }

    // Hands a bound object's value to the formula. A parameter's formula fires only when its result changes.
    template <class TObject>
    void Push(const SBinding<TObject>& binding) {
        if constexpr (std::is_same_v<F, Math::IConstant>) {
            const float before = this->GetValue();
            if (Feed(binding.name, *binding.object.Get()) && !(this->GetValue() == before))
                this->changed_.Notify();
        } else {
            if (Feed(binding.name, *binding.object.Get())) this->changed_.Notify();
        }
    }
    bool Feed(const char* name, const Objects::IConstCaptureParam& param) {
        return parametrized_->SetParameter(name, param.GetValue());
    }
    bool Feed(const char* name, const Objects::IConstCaptureCurve& curve) {
        return CCascade::TakeFunction(curve.GetValue()) &&
               parametrized_->SetFunctionParameter(name, curve.GetValue());
    }
    bool Feed(const char* name, const Objects::IConstCaptureSurface& surface) {
        return CCascade::TakeFunction(surface.GetValue()) &&
               parametrized_->SetBinaryFunctionParameter(name, surface.GetValue());
    }

    void OnBegin() {
        if (++heldObjects_ == 1) this->capture_.BeginCapture();
    }
    void OnEnd() {
        if (--heldObjects_ == 0) this->capture_.EndCapture();
    }

    std::unique_ptr<Math::TIParametrizedFunction<F>> parametrized_;
    int heldObjects_ = 0; // bound objects that their users hold
    TBindings<Objects::IConstCaptureParam> params_;
    TBindings<Objects::IConstCaptureCurve> curves_;
    TBindings<Objects::IConstCaptureSurface> surfaces_;
};

using CFormulaParam =
    TParametrizedCaptureObject<Math::IConstant, Objects::CConstantToCaptureParamAdapter,
                               TIConstCaptureObjectWrapper<float, Objects::IConstParamInfo>>;
using CFormulaCurve =
    TParametrizedCaptureObject<Math::IFunction, Objects::CConstCaptureCurve,
                               TIConstCaptureObjectWrapper<const Math::IFunction&, Objects::IConstCurveInfo>>;
using CFormulaSurface = TParametrizedCaptureObject<
    Math::IBinaryFunction, Objects::CConstCaptureSurface,
    TIConstCaptureObjectWrapper<const Math::IBinaryFunction&, Objects::IConstSurfaceInfo>>;

} // namespace Korvo::DataModel
