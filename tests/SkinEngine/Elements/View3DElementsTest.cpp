#include "SkinFixture.h"

class View3DElementsTest : public SkinTest {};

TEST_F(View3DElementsTest, KeepTheirViewpointWithTheSkin) {
    Name("v.vendor");
    const char* view =
        "<VIEW_3D id='v' width='200' height='100' transform.rx='90' persistent_viewpoint='true'/>"
        "<STRING id='s'/><TEXT string_id='s'/><STRING_LINK from='v.vendor' to='s'/>";
    Load(view);
    EXPECT_NEAR(Get("v.transform.rx"), 90, 1e-3);
    EXPECT_EQ(Get("v.transform.tz"), -2);
    EXPECT_FALSE(Has("v.x_ratio"));
    const char* vendor =
        Korvo::SkinEngine::FindConstStringById("s", window.GetSkinUI().GetModel().GetObjects())->GetValue();
    EXPECT_STRNE(vendor, "") << "announced when there is a context";
    Press({50, 50});
    EXPECT_TRUE(window.GetSkinUI().IsCaptured());
    MoveTo({90, 70});
    Release();
    const float angle = Get("v.transform.ry");
    EXPECT_NE(angle, 0);
    Load(view);
    EXPECT_NEAR(Get("v.transform.ry"), angle, 1e-3);
}

TEST_F(View3DElementsTest, DoNotNest) {
    EXPECT_FALSE(
        TryLoad("<VIEW_3D width='50' height='50'><VIEW_3D/></VIEW_3D><VIEW_3D width='9' height='9'/>"));
    EXPECT_EQ(GetMessages(),
              "There were errors while parsing the skin:\n- error: Cannot instantiate a 3D viewer "
              "within another\n- error: Fatal error: skin parsing failed\n");
}
