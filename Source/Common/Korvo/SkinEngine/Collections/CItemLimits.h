// How many items collections may make in one go. A file or a saved state can ask for any count, and each item
// for collections of its own: together they may play far fewer elements than a file. The outermost object of
// a thread starts the count; those inside share it, and so do all that follow from the same change of a
// value.
#pragma once

namespace Korvo::SkinEngine {

class CItemLimits {
public:
    // What a parser may still play, see CSkinParser::SetLimits.
    struct SLimits {
        int elements;
        long long text; // of attributes
    };

    CItemLimits();
    ~CItemLimits();
    CItemLimits(const CItemLimits&) = delete;
    CItemLimits& operator=(const CItemLimits&) = delete;

    // How often something couldn't be made because of the limits.
    static int GetRefusals();
    static void Refuse();

    static int GetItemsLeft();
    static void TakeItem();
    static SLimits& GetContentLeft();
};

} // namespace Korvo::SkinEngine
