/*
 * Loads skins with 3D views and checks them through the values, messages and pictures that the
 * fixture offers. The tests cover a viewpoint that outlives a reload, the refusal of views inside
 * views, and objects that need a view around them. Each test loads its own skin text, and the
 * order of loads matters where state is carried over.
 */
#include "SkinFixture.h"

class View3DElementsTest : public SkinTest {};

TEST_F(View3DElementsTest, KeepTheirViewpointWithTheSkin) {
    Name("v.vendor");
    const char* view =
        "<VIEW_3D id='v' width='200' height='100' transform.rx='90' persistent_viewpoint='true'/>"
        "<STRING id='s'/><TEXT string_id='s'/><STRING_LINK from='v.vendor' to='s'/>";
    Load(view);
    EXPECT_NEAR(Get("v.transform.rx"), 90, 1e-3);
    // The skin doesn't set tz, so -2 is the view's own starting value.
    EXPECT_EQ(Get("v.transform.tz"), -2);
    EXPECT_FALSE(Has("v.x_ratio"));
    const char* vendor =
        Korvo::SkinEngine::FindConstStringById("s", window.GetSkinUI().GetModel().GetObjects())->GetValue();
    EXPECT_STRNE(vendor, "") << "announced when there is a context";
    // Dragging from (50, 50) to (90, 70) with the mouse captured turns the view, which shows in
    // ry.
    Press({50, 50});
    EXPECT_TRUE(window.GetSkinUI().IsCaptured());
    MoveTo({90, 70});
    Release();
    const float angle = Get("v.transform.ry");
    EXPECT_NE(angle, 0);
    // The same text is loaded again and says nothing about ry, so the angle can only come from the
    // viewpoint kept from before.
    Load(view);
    EXPECT_NEAR(Get("v.transform.ry"), angle, 1e-3);
}

TEST_F(View3DElementsTest, DoNotNest) {
    // The third view follows the failed one as a sibling. Just one nesting error is expected, so
    // that view must not count as nested.
    EXPECT_FALSE(
        TryLoad("<VIEW_3D width='50' height='50'><VIEW_3D/></VIEW_3D><VIEW_3D width='9' height='9'/>"));
    EXPECT_EQ(GetMessages(),
              "There were errors while parsing the skin:\n- error: Cannot instantiate a 3D viewer "
              "within another (skin.xml, line 1)\n- error: Fatal error: skin parsing failed\n");
}

TEST_F(View3DElementsTest, ShowWhatStandsInThem) {
    Name("s.draw_style");
    Name("s.visible");
    Load("<PARAM id='p' max='1'/><FORMULA_CURVE id='c' formula='x' x_max='1' y_max='1'/><FORMULA_SURFACE "
         "id='f' formula='x*y' x_max='1' y_max='1' z_max='1'/>"
         "<VIEW_3D width='200' height='150' text_color='#00FF00' transform.rx='-60' transform.rz='30'>"
         "<GRID_3D x_param_info_id='p.info' y_param_info_id='p.info' z_param_info_id='p.info'>"
         "<XY_CURVES_3D x_curve_id='c' y_curve_id='c' positions_count='20'/></GRID_3D>"
         "<COLOR_SURFACE_3D id='s' surface_id='f' draw_style='wireframe' low_color='#0000FF' "
         "high_color='#FF0000' x_positions_count='9' y_positions_count='9'/></VIEW_3D>");
    // The draw style is published as a number, and wireframe reads as 1.
    EXPECT_EQ(Get("s.draw_style"), 1);
    EXPECT_EQ(Get("s.visible"), 1);
    SavePicture("view3d");
    // The skin loaded before had a view; that view must not be taken for the surroundings of this
    // lone grid.
    EXPECT_FALSE(TryLoad("<GRID_3D/>"));
    EXPECT_NE(GetMessages().find("Cannot create 3D Object outside of a 3D Viewer"), std::string::npos);
}
