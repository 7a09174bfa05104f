// Registers class T under the interface I while the library loads. Each pair is instantiated explicitly, in
// the file Registration.cpp of its folder:
//
//     KORVO_REGISTER(CBiquadGain);            // under itself
//     KORVO_REGISTER(CBiquadGain, IFunction);
#pragma once

#include "Korvo/Runtime/CObjectsFactory.h"

#include <windows.h>

#include <cstring>

namespace Korvo::Runtime {

template <class T, class I>
class TObjectFactory : public virtual IObjectFactory {
public:
    static TObjectFactory& GetInstance() {
        static TObjectFactory instance;
        return instance;
    }
    void* CreateObject(const char* classId) override { return CreateObject(classId, classId); }
    void* CreateObject(const char* classId, const char* interfaceId) override {
        if (std::strcmp(classId, T::ClassId()) != 0 || std::strcmp(interfaceId, I::ClassId()) != 0)
            return nullptr;
        return static_cast<I*>(new T);
    }
};

template <class T, class I = T>
struct TStaticFactory {
    static const bool registered;
};

template <class T, class I>
const bool TStaticFactory<T, I>::registered =
    CObjectsFactory::GetInstance().Register(T::ClassId(), I::ClassId(), TObjectFactory<T, I>::GetInstance());

} // namespace Korvo::Runtime

// The library exports the flag. Without a mark here it would be as hidden as the class that it names.
#define KORVO_REGISTER(...) template struct __declspec(dllexport) Korvo::Runtime::TStaticFactory<__VA_ARGS__>
