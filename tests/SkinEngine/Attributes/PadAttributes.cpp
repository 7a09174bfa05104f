// Widgets that change several parameters.
#include "AttributeCases.h"

// Each entry pairs the markup of an element with attribute texts and the effect expected of each
// one. The "@" stands inside the tag under test, where the attribute text belongs. An expectation
// that starts with a dot names a property and its value, such as ".y_zoom.max=4"; the others tell
// what is to be seen or dragged.
TAttributeCases GetPadCases() {
    // The joystick that has no id gets no dotted expectations. One text may hold two attributes: a
    // disabled image needs enabled='false' beside it to show.
    return {
        {"<XY_PARAM_PAD id='e' x_param_id='i' y_param_id='p' width='101' height='101' @/>",
         {{"y_reverse='true'", "drag=9.91"}, {"y_positions_count='2'", "drag=100"}}},
        {"<XY_ZOOM_SELECT_PAD id='e' y_param_id='p' width='101' height='101' @/>",
         {{"color='#FF0000'", "pushed-red"},
          {"y_reverse='true'", "drag=9.91"},
          {"y_max_zoom='4'", ".y_zoom.max=4"}}},
        {"<XYZ_PARAM_SCRATCH_PAD id='e' y_param_id='p' width='101' height='101' @/>",
         {{"y_pixel_range='120'", "drag=39.9 .y_pixel_range=120"},
          {"x_pixel_range='7'", ".x_pixel_range=7"},
          {"z_pixel_range='7'", ".z_pixel_range=7"},
          {"y_fine_ratio='2'", "fine=44.9"}}},
        {"<XYZ_IMAGE_PARAM_JOYSTICK id='e' x_param_id='p' y_param_id='p' thumb_image='thumb.png' width='90' "
         "height='90' @/>",
         {{"h_margin='30'", "right"},
          {"v_margin='30'", "up"},
          {"x_reverse='true'", "right"},
          {"y_scale='log'", "up"},
          {"x_enabled='false'", ".x_enabled=0"},
          {"y_enabled='false'", ".y_enabled=0"},
          {"thumb_image='red.png'", "red"},
          {"thumb_image_disabled='red.png' enabled='false'", "red"}}},
        {"<XYZ_IMAGE_PARAM_JOYSTICK x_param_id='p' y_param_id='p' thumb_image='grey.png' width='20' "
         "height='20' "
         "@/>",
         {{"thumb_image_hover='red.png'", "hover-red"},
          {"thumb_image_focus='red.png'", "left-red"},
          {"thumb_image_pushed='red.png'", "pushed-red"}}},
    };
}
