/*
 * Checks the viewers that turn a curve or a surface into positions between 0 and 1 on their axes.
 * Ranges are set on the infos of the curve or surface, zoom, reversal and steps on the configs of
 * the viewer, and both reach the result of GetPosition. The log takes the viewer's events, whether
 * the viewer itself or what it shows has caused them, and their order is part of what is checked.
 */
#include "EventLog.h"
#include "Korvo/DataModel/Controls/CCurveViewer.h"
#include "Korvo/DataModel/Controls/CSurfaceViewer.h"
#include "Korvo/DataModel/Objects/CCaptureCurve.h"
#include "Korvo/DataModel/Objects/CCaptureSurface.h"

#include <gtest/gtest.h>

using namespace Korvo::DataModel;
using namespace Korvo::DataModel::Controls;
using namespace Korvo::DataModel::Objects;

namespace {

// Both viewers offer the same five events, so one template serves them. Call it after the first
// settings, or their events land in the first Take.
template <class TViewer>
void WatchViewer(CEventLog& log, TViewer& viewer) {
    log.Watch(viewer.GetZoomChangedEventProvider(), "zoom");
    log.Watch(viewer.GetDisplayChangedEventProvider(), "display");
    log.Watch(viewer.GetChangedEventProvider(), "changed");
    log.Watch(viewer.GetBeginCaptureEventProvider(), "begin");
    log.Watch(viewer.GetEndCaptureEventProvider(), "end");
}

} // namespace

TEST(CurveViewer, ShowsTheCurveInPositions) {
    CEventLog log;
    CCaptureCurve curve, wide;
    curve.GetInfo().GetXInfo()->SetMax(1);
    curve.GetInfo().GetYInfo()->SetMax(1);
    wide.GetInfo().GetXInfo()->SetMax(1);
    wide.GetInfo().GetYInfo()->SetMax(2);
    CCurveViewer viewer(curve);
    EXPECT_EQ(viewer.GetPosition(0.25f, true), 0.25f);
    viewer.GetYConfig().SetReverse(true);
    EXPECT_EQ(viewer.GetPosition(0.25f, true), 0.75f);
    viewer.GetYConfig().SetReverse(false);

    WatchViewer(log, viewer);
    // Setting an equal value still counts as a change.
    curve.SetValue(curve.GetValue());
    EXPECT_EQ(log.Take(), "changed");
    viewer.GetXConfig().SetZoom(2);
    EXPECT_EQ(log.Take(), "zoom display changed");
    viewer.SetDisplayFlag(true);
    // The second call changes nothing and stays silent: one pair of events for two calls.
    viewer.SetDisplayFlag(true);
    EXPECT_EQ(log.Take(), "display changed");
    viewer.GetXConfig().SetZoom(1);
    log.Take();

    curve.BeginCapture();
    // The viewer changes curves in the middle of a gesture. The log closes with "end", so the
    // value set on the old curve afterwards no longer gets through.
    viewer.Connect(wide);
    curve.EndCapture();
    curve.SetValue(curve.GetValue());
    EXPECT_EQ(log.Take(), "begin display changed display changed changed end");
    // The new Y axis goes up to 2, so y = 0.5 lies at 0.5 / 2 = 0.25.
    EXPECT_EQ(viewer.GetPosition(0.5f, true), 0.25f);
}

TEST(SurfaceViewer, ShowsTheSurfaceInPositions) {
    CEventLog log;
    CCaptureSurface surface;
    surface.GetInfo().GetXInfo()->SetMax(1);
    surface.GetInfo().GetYInfo()->SetMax(3);
    surface.GetInfo().GetZInfo()->SetMax(4);
    CSurfaceViewer viewer(surface);
    // Position 1 on both axes is x = 1 and y = 3; their average, 2, is half of the Z axis, which
    // ends at 4.
    EXPECT_EQ(viewer.GetPosition(1, 1, true), 0.5f); // the average of 1 and 3
    WatchViewer(log, viewer);
    surface.BeginCapture();
    surface.SetValue(surface.GetValue());
    surface.EndCapture();
    viewer.GetZConfig().SetZoom(2);
    EXPECT_EQ(log.Take(), "begin changed end zoom display changed");
    viewer.GetZConfig().SetStepsCount(3);
    viewer.ResetStepsCounts();
    EXPECT_EQ(viewer.GetZConfig().GetStepsCount(), -1);
}
