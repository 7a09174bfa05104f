// While it lives, a model's dictionary reports wrong identifiers with the place of the element that a parser
// is handling, or whose links it connects. Others may read files into the same dictionary meanwhile.
#pragma once

#include "Korvo/SkinEngine/Model/ISkinDynamicObjectsDictionary.h"
#include "Korvo/SkinEngine/Reader/CSkinParser.h"

namespace Korvo::SkinEngine {

class CLookupLog {
public:
    // To the log that the dictionary has, if any, or to another one.
    CLookupLog(ISkinDynamicObjectsDictionary& objects, const CSkinParser& parser)
        : CLookupLog(objects, parser, objects.GetMessageLog()) {}
    CLookupLog(ISkinDynamicObjectsDictionary& objects, const CSkinParser& parser, Core::IMessageLog* log)
        : objects_(objects),
          log_(parser.GetPlace(), log),
          previous_(objects.SetMessageLog(log ? &log_ : nullptr)) {}
    ~CLookupLog() { objects_.SetMessageLog(previous_); }
    CLookupLog(const CLookupLog&) = delete;
    CLookupLog& operator=(const CLookupLog&) = delete;

private:
    ISkinDynamicObjectsDictionary& objects_;
    CPlacedLog log_;
    Core::IMessageLog* previous_;
};

} // namespace Korvo::SkinEngine
