// Objects of a skin model by identifier and kind. An identifier that is missing, or names something else, is
// reported to the dictionary's log and gives null. What can be written can be found as read-only, too.
//
//     if (auto* gain = FindParamById("gain", model.GetObjects())) gain->SetValue(0);
#pragma once

#include "Korvo/DataModel/ICollection.h"
#include "Korvo/DataModel/Objects/CaptureObjects.h"
#include "Korvo/DataModel/Objects/IAction.h"
#include "Korvo/SkinEngine/Model/ISkinDynamicObjectsDictionary.h"

namespace Korvo::SkinEngine {

// The interface of that identifier, or null. The kind is a word for the message.
void* FindMemberById(const char* id, const ISkinDynamicObjectsDictionary& objects, const char* interfaceId,
                     const char* kind);

template <class T>
struct TObjectKind;
#define KORVO_OBJECT_KIND(TYPE, LOOKUP, KIND)                                                                \
    template <>                                                                                              \
    struct TObjectKind<TYPE> {                                                                               \
        static constexpr const char* Name = KIND;                                                            \
    };                                                                                                       \
    inline TYPE* LOOKUP(const char* id, const ISkinDynamicObjectsDictionary& objects) {                      \
        return static_cast<TYPE*>(FindMemberById(id, objects, TYPE::ClassId(), KIND));                       \
    }

KORVO_OBJECT_KIND(DataModel::Objects::ICaptureParam, FindParamById, "parameter")
KORVO_OBJECT_KIND(DataModel::Objects::IConstCaptureParam, FindConstParamById, "read only parameter")
KORVO_OBJECT_KIND(DataModel::Objects::ICaptureCurve, FindCurveById, "curve")
KORVO_OBJECT_KIND(DataModel::Objects::IConstCaptureCurve, FindConstCurveById, "read only curve")
KORVO_OBJECT_KIND(DataModel::Objects::ICaptureSurface, FindSurfaceById, "surface")
KORVO_OBJECT_KIND(DataModel::Objects::IConstCaptureSurface, FindConstSurfaceById, "read only surface")
KORVO_OBJECT_KIND(DataModel::Objects::ICaptureString, FindStringById, "string")
KORVO_OBJECT_KIND(DataModel::Objects::IConstCaptureString, FindConstStringById, "read only string")
KORVO_OBJECT_KIND(DataModel::Objects::IConstParamInfo, FindParamInfoById, "parameter info")
KORVO_OBJECT_KIND(DataModel::Objects::IConstAction, FindActionById, "action")
KORVO_OBJECT_KIND(DataModel::ICollection, FindCollectionById, "collection")
KORVO_OBJECT_KIND(DataModel::IConstCollection, FindConstCollectionById, "read only collection")
#undef KORVO_OBJECT_KIND

// The same for templates over the kind.
template <class T>
T* FindById(const char* id, const ISkinDynamicObjectsDictionary& objects) {
    return static_cast<T*>(FindMemberById(id, objects, T::ClassId(), TObjectKind<T>::Name));
}

} // namespace Korvo::SkinEngine
