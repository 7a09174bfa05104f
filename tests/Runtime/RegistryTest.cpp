/*
 * Tests two lookups by name: a registry that creates a class for a pair of class and interface
 * identifiers, and an object that hands out members added to it. Both match names exactly and keep
 * the first entry when a name is added twice.
 */
#include "Korvo/Runtime/CDynamicObject.h"
#include "Korvo/Runtime/TStaticFactory.h"

#include <gtest/gtest.h>

using namespace Korvo;
using namespace Korvo::Runtime;

namespace {

struct IShape {
    static const char* ClassId() { return "{11aa}"; }
    virtual int GetCorners() const = 0;
    virtual ~IShape() = default;
};
// With a virtual base the IShape part need not lie at the start of the object. The factory
// therefore has to convert to IShape before it returns an untyped pointer.
struct CSquare : virtual IShape {
    static const char* ClassId() { return "{22bb}"; }
    int GetCorners() const override { return 4; }
};

} // namespace

TEST(Registry, CreatesClassesByTheirExactIdentifiers) {
    CObjectsFactory registry;
    auto& factory = TObjectFactory<CSquare, IShape>::GetInstance();
    EXPECT_TRUE(registry.Register("{22bb}", "{11aa}", factory));
    EXPECT_FALSE(registry.Register("{22bb}", "{11aa}", TObjectFactory<CSquare, CSquare>::GetInstance()));
    const std::unique_ptr<IShape> shape(static_cast<IShape*>(registry.CreateObject("{22bb}", "{11aa}")));
    ASSERT_TRUE(shape);
    EXPECT_EQ(shape->GetCorners(), 4);
    EXPECT_FALSE(registry.CreateObject("{22bB}", "{11aa}"));
    EXPECT_FALSE(registry.CreateObject("{22bb}")) << "not registered under itself";
}

TEST(DynamicObject, HandsOutItsMembersByName) {
    int first = 1, second = 2;
    CDynamicObject object;
    // The false leaves the local variable with the test, so the object does not delete it.
    EXPECT_TRUE(object.AddMember("member", new Core::TOwnership<int>(&first, false)));
    EXPECT_FALSE(object.AddMember("member", new Core::TOwnership<int>(&second, false)));
    EXPECT_EQ(object.GetMember("member"), &first);
    EXPECT_FALSE(object.GetMember("Member"));
    EXPECT_STREQ(object.GetTypeInfo().GetName(), "CDynamicObject");
}
