// A formula with its named parameters, as the builders fill it. A name lists every place where the formula
// uses it; the places themselves are leaves of the built function and belong to it.
#pragma once

#include "Korvo/Core/CCharString.h"
#include "Korvo/Math/CBinaryFunctionProxy.h"
#include "Korvo/Math/CFunctionProxy.h"
#include "Korvo/Math/TIParametrizedFunction.h"
#include "Korvo/SkinEngine/Formula/TFormulaParts.h"

#include <map>
#include <memory>
#include <vector>

// The setters change the built function in place, so the pointer from GetFunction() stays the
// same. The three kinds of parameter have separate maps: a name can be a value and a function at
// once, and setting one does not touch the other.
template <class T>
class TParametrizedFunction : public Korvo::Math::TIParametrizedFunction<T> {
    using TLeaf = typename TFormulaParts<T>::CLeaf;
    using IFunction = Korvo::Math::IFunction;
    using IBinaryFunction = Korvo::Math::IBinaryFunction;
    using INames = typename Korvo::Math::TIParametrizedFunction<T>::INames;
    template <class TPlace>
    using Places = std::map<Korvo::Core::CCharString, std::vector<TPlace*>>;

public:
    // The first use of a name makes its entry and fills it at once, so no list is ever empty;
    // SetTargets() relies on that when it calls front().
    void AddParameter(const Korvo::Core::CCharString& name, TLeaf& leaf) { values_[name].push_back(&leaf); }
    void AddParameter(const Korvo::Core::CCharString& name, Korvo::Math::CFunctionProxy& proxy) {
        functions_[name].push_back(&proxy);
    }
    void AddParameter(const Korvo::Core::CCharString& name, Korvo::Math::CBinaryFunctionProxy& proxy) {
        binaryFunctions_[name].push_back(&proxy);
    }
    void SetFunction(std::unique_ptr<T> function) { function_ = std::move(function); }

    // Still owned by this object; null until SetFunction() was called.
    T* GetFunction() override { return function_.get(); }
    bool SetParameter(const char* name, float value) override {
        const auto found = Find(values_, name);
        if (found == values_.end()) return false;
        // When a formula uses a name twice, as in a * x + a, both leaves have to get the value.
        for (TLeaf* leaf : found->second)
            leaf->SetValue(value);
        return true;
    }
    bool SetFunctionParameter(const char* name, const IFunction& function) override {
        return SetTargets(functions_, name, function);
    }
    bool SetBinaryFunctionParameter(const char* name, const IBinaryFunction& function) override {
        return SetTargets(binaryFunctions_, name, function);
    }
    // The caller owns the iterator, which reads this object's map and so must not outlive it.
    INames* GetParameterNames() const override { return new TNames<TLeaf>(values_); }
    INames* GetFunctionParameterNames() const override {
        return new TNames<Korvo::Math::CFunctionProxy>(functions_);
    }
    INames* GetBinaryFunctionParameterNames() const override {
        return new TNames<Korvo::Math::CBinaryFunctionProxy>(binaryFunctions_);
    }

private:
    template <class TPlace>
    class TNames : public virtual Korvo::Containers::IConstValueIterator<const char*> {
    public:
        // Starts at the end: First() has to be called before the first GetValue(), and neither
        // GetValue() nor Next() may be used while IsEnd() is true.
        explicit TNames(const Places<TPlace>& places) : places_(places), current_(places.end()) {}
        bool IsEnd() const override { return current_ == places_.end(); }
        void SetEnd() override { current_ = places_.end(); }
        void First() override { current_ = places_.begin(); }
        void Next() override { ++current_; }
        const char* GetValue() const override { return current_->first; }

    private:
        const Places<TPlace>& places_;
        typename Places<TPlace>::const_iterator current_;
    };

    template <class TPlace>
    static auto Find(const Places<TPlace>& places, const char* name) {
        // A null name counts as unknown, so the setters answer false for it.
        return name ? places.find(name) : places.end();
    }

    // All places share one clone, which the first of them owns.
    template <class TProxy, class F>
    static bool SetTargets(const Places<TProxy>& places, const char* name, const F& function) {
        const auto found = Find(places, name);
        if (found == places.end()) return false;
        // Cloned only once the name is found, so an unknown one leaves nothing behind to delete.
        F* clone = function.Clone();
        // With two places, the first gets the clone with true and the second the same clone with
        // false.
        for (TProxy* proxy : found->second)
            proxy->SetTarget(clone, proxy == found->second.front());
        return true;
    }

    // Plain pointers to parts of function_, valid only as long as those parts live.
    Places<TLeaf> values_;
    Places<Korvo::Math::CFunctionProxy> functions_;
    Places<Korvo::Math::CBinaryFunctionProxy> binaryFunctions_;
    std::unique_ptr<T> function_;
};
