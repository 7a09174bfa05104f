// 3-D views, and what stands in them.
#include "AttributeCases.h"

// The "@" sits on the view in the first entry and on the object inside the view in the others, so
// "e" is the element whose properties the dotted expectations name. Some texts repeat an attribute
// that the markup already sets, such as width='50' against width='90'; the value of the case has
// to win, or nothing would change.
TAttributeCases GetView3DCases() {
    // The views start tilted by rx='60', so both y and z have a share in the height of the
    // picture. That is why y_ratio and z_ratio both make it shorter, and why y_position and
    // z_position both move it up. Named values are expected back as numbers: 'points' as 0,
    // 'wireframe' as 1, 'vertical' as 1.
    return {
        {"<VIEW_3D id='e' width='90' height='90' transform.rx='60' transform.tx='-0.5' transform.tz='-3' "
         "@><COLOR_SURFACE_3D surface_id='f' "
         "x_positions_count='9' y_positions_count='9'/></VIEW_3D>",
         {{"x_ratio='0.5'", "narrower .x_ratio=0.5"},
          {"y_ratio='0.5'", "shorter .y_ratio=0.5"},
          {"z_ratio='0.5'", "shorter .z_ratio=0.5"},
          {"transform.tx='0.3'", "right .transform.tx=0.3"},
          {"transform.ty='0.3'", "up .transform.ty=0.3"},
          {"transform.tz='-4'", "narrower shorter .transform.tz=-4"},
          {"transform.rx='0'", "other .transform.rx=0"},
          {"transform.ry='30'", "other .transform.ry=30"},
          {"transform.rz='30'", "other .transform.rz=30"},
          {"opacity='0.5'", ".opacity=0.5"},
          {"visible='false'", "gone .visible=0"},
          {"width='50'", "left"},
          {"height='50'", "up"}}},
        {"<VIEW_3D width='90' height='90' transform.rx='60' transform.tx='-0.5' "
         "transform.tz='-3'><COLOR_SURFACE_3D id='e' surface_id='f' "
         "x_positions_count='9' y_positions_count='9' @/></VIEW_3D>",
         {{"low_color='#FF0000'", "red"},
          {"high_color='#FF0000'", "red"},
          {"draw_style='points'", "darker .draw_style=0"},
          {"draw_style='wireframe'", "darker .draw_style=1"},
          {"visible='false'", "gone .visible=0"},
          {"opacity='0.5'", "darker .opacity=0.5"},
          {"x_position='0.3'", "right"},
          {"y_position='0.3'", "up"},
          {"z_position='0.3'", "up"},
          {"x_reverse='true'", "other"},
          {"z_zoom='2'", "other"}}},
        {"<VIEW_3D width='90' height='90' transform.rx='60' transform.tx='-0.5' "
         "transform.tz='-3'><XY_CURVES_3D id='e' x_curve_id='c' y_curve_id='c' "
         "@/></VIEW_3D>",
         {{"color='#FF0000'", "red"},
          {"positions_count='3'", "other .positions_count=3"},
          {"orientation='vertical'", ".x_curve.orientation=1"},
          {"x_curve.y_reverse='true'", "other"},
          {"opacity='0.5'", "darker"}}},
        {"<VIEW_3D width='90' height='90' transform.rx='60' transform.tx='-0.5' transform.tz='-3'><GRID_3D "
         "id='e' x_param_info_id='p.info' "
         "y_param_info_id='p.info' z_param_info_id='p.info' @/></VIEW_3D>",
         {{"x_positions_count='4'", "other .x_positions_count=4"},
          {"y_positions_count='4'", "other"},
          {"z_positions_count='4'", "other"},
          {"x_reverse='true'", "other"},
          {"opacity='0.5'", "darker"},
          {"x_position='0.3'", "right"}}},
    };
}
