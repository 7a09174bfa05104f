#include "Korvo/DataModel/GUIWidgets/Graphs/PlotObjects.h"

#include <GL/gl.h>

#include <algorithm>
#include <cmath>

namespace Korvo::DataModel::GUIWidgets {

using Controls::IParamViewerConfig;

namespace {

void SelectColor(const Graphics::CColor& color, float opacity) {
    constexpr float Scale = 1 / 255.0f;
    glColor4f(color.red * Scale, color.green * Scale, color.blue * Scale, opacity);
}

// Curves may run to infinity and have gaps, which no view can show.
float GetCoordinate(float position) { return position == position ? std::clamp(position, -1e6f, 1e6f) : 0; }

} // namespace

// C3DColorSurface.

C3DColorSurface::C3DColorSurface(Objects::IConstCaptureSurface& surface) : viewer_(surface) {
    RepaintOn(viewer_.GetChangedEventProvider());
}

void C3DColorSurface::SetLowColor(const Graphics::CColor& color) {
    gradient_.SetLowColor(color);
    Set(lowColor_, color);
}

void C3DColorSurface::SetHighColor(const Graphics::CColor& color) {
    gradient_.SetHighColor(color);
    Set(highColor_, color);
}

C3DColorSurface::CVertex C3DColorSurface::GetVertexAt(double x, double y) const {
    const float height =
        GetCoordinate(viewer_.GetPosition(static_cast<float>(x), static_cast<float>(y), false));
    return {height, gradient_.GetColorAt(std::clamp(height, 0.0f, 1.0f))};
}

void C3DColorSurface::DrawVertex(double x, double y, const CVertex& vertex) const {
    glColor4f(vertex.color.red, vertex.color.green, vertex.color.blue, GetOpacity());
    glVertex3f(static_cast<float>(x), static_cast<float>(y), vertex.height);
}

void C3DColorSurface::DrawObject() {
    struct CSamples {
        explicit CSamples(const IParamViewerConfig& axis) : start(axis.GetStartPosition(false)) {
            constexpr int Usual = 128, Max = 1024; // skins may ask for any number
            const int steps = axis.GetStepsCount();
            count = steps == -1 ? Usual : std::min(steps, Max);
            step = (axis.GetEndPosition(false) - start) / (count - 1);
        }
        double start, step;
        int count;
    };
    const CSamples x(viewer_.GetXConfig()), y(viewer_.GetYConfig());
    if (x.count < 2 || y.count < 2) return;

    // Whatever is drawn later keeps this mode.
    glPolygonMode(GL_FRONT_AND_BACK, drawStyle_ == E3DDrawStyle::Points      ? GL_POINT
                                     : drawStyle_ == E3DDrawStyle::Wireframe ? GL_LINE
                                                                             : GL_FILL);
    const auto computeColumn = [&](double place, std::vector<CVertex>& column) {
        column.resize(static_cast<size_t>(y.count));
        for (int i = 0; i < y.count; ++i)
            column[i] = GetVertexAt(place, y.start + i * y.step);
    };
    computeColumn(x.start, column_);
    glBegin(GL_QUADS);
    for (int i = 1; i < x.count; ++i) {
        const double left = x.start + (i - 1) * x.step, right = x.start + i * x.step;
        computeColumn(right, nextColumn_);
        for (int j = 1; j < y.count; ++j) {
            const double front = y.start + (j - 1) * y.step, back = y.start + j * y.step;
            DrawVertex(left, front, column_[j - 1]);
            DrawVertex(right, front, nextColumn_[j - 1]);
            DrawVertex(right, back, nextColumn_[j]);
            DrawVertex(left, back, column_[j]);
        }
        column_.swap(nextColumn_);
    }
    glEnd();
}

// C3DXYZCurves.

C3DXYZCurves::C3DXYZCurves(Objects::IConstCaptureCurve& x, Objects::IConstCaptureCurve& y) : x_(x), y_(y) {
    RepaintOn(x_.GetChangedEventProvider());
    RepaintOn(y_.GetChangedEventProvider());
}

void C3DXYZCurves::DrawObject() {
    constexpr int MaxPositions = 1 << 16; // skins may ask for any number
    const int count = std::min(positionsCount_, MaxPositions);
    if (count <= 1) return;

    struct CPoint {
        float x, y, z;
        void Draw() const { glVertex3f(x, y, z); }
    };
    const auto getPlace = [count](const Controls::CCurveViewer& viewer, int i) {
        const float start = viewer.GetXConfig().GetStartPosition(false);
        const float end = viewer.GetXConfig().GetEndPosition(false);
        return start + static_cast<float>(i) * ((end - start) / static_cast<float>(count - 1));
    };
    std::vector<CPoint> points;
    points.reserve(static_cast<size_t>(count));
    for (int i = 0; i < count; ++i) {
        const float x = getPlace(x_, i), y = getPlace(y_, i);
        points.push_back({GetCoordinate(x_.GetPosition(x, false)), GetCoordinate(y_.GetPosition(y, false)),
                          GetCoordinate((x + y) * 0.5f)});
    }

    glBegin(GL_LINES);
    SelectColor(color_, GetOpacity());
    for (int i = 1; i < count; ++i) {
        points[i - 1].Draw();
        points[i].Draw();
    }
    glEnd();

    const float baseX = GetCoordinate(x_.GetYConfig().GetDefaultPosition(false));
    const float baseY = GetCoordinate(y_.GetYConfig().GetDefaultPosition(false));
    glBegin(GL_QUADS);
    SelectColor(color_, GetOpacity() * 0.5f);
    for (int i = 1; i < count; ++i) {
        glVertex3f(baseX, baseY, points[i - 1].z);
        points[i - 1].Draw();
        points[i].Draw();
        glVertex3f(baseX, baseY, points[i].z);
    }
    glEnd();
}

// C3DGrid.

C3DGrid::C3DGrid(const Objects::IConstParamInfo& x, const Objects::IConstParamInfo& y,
                 const Objects::IConstParamInfo& z)
    : x_(x), y_(y), z_(z) {
    RepaintOn(x_.GetChangedEventProvider());
    RepaintOn(y_.GetChangedEventProvider());
    RepaintOn(z_.GetChangedEventProvider());
}

void C3DGrid::DrawObject() {
    struct CAxis {
        explicit CAxis(const IParamViewerConfig& axis)
            : start(GetCoordinate(axis.GetStartPosition(false))),
              end(GetCoordinate(axis.GetEndPosition(false))),
              origin(GetCoordinate(axis.GetDefaultPosition(false))) {
            constexpr int Usual = 11, Max = 1000; // skins may ask for any number
            const double coarse = axis.GetCoarseStepsCount();
            steps = axis.GetStepsCount() == -1 ? Usual : axis.GetStepsCount();
            if (steps <= 1) return;
            const double step =
                std::max<double>(1 / ((coarse > 1 ? coarse : steps) - 1), (end - start) / Max);
            // Counted from the default value, also when that isn't one of the steps.
            const auto countSteps = [step](double distance) {
                return static_cast<int>(std::floor(std::clamp<double>(distance / step + 0.25, -1, Max)));
            };
            const int above = countSteps(end - origin), below = countSteps(origin - start);
            for (int i = 0; i <= above; ++i)
                lines.push_back(static_cast<float>(origin + i * step));
            for (int i = 1; i <= below; ++i)
                lines.push_back(static_cast<float>(origin - i * step));
        }
        float start, end, origin;
        int steps;
        std::vector<float> lines;
    };
    const CAxis x(x_), y(y_), z(z_);
    if (x.steps <= 1 || y.steps <= 1 || z.steps <= 1) return;

    SelectColor({225, 225, 225}, GetOpacity());
    glBegin(GL_LINES);
    for (const float line : x.lines) {
        glVertex3f(line, y.start, z.origin);
        glVertex3f(line, y.end, z.origin);
        glVertex3f(line, y.origin, z.start);
        glVertex3f(line, y.origin, z.end);
    }
    for (const float line : y.lines) {
        glVertex3f(x.start, line, z.origin);
        glVertex3f(x.end, line, z.origin);
        glVertex3f(x.origin, line, z.start);
        glVertex3f(x.origin, line, z.end);
    }
    for (const float line : z.lines) {
        glVertex3f(x.origin, y.start, line);
        glVertex3f(x.origin, y.end, line);
        glVertex3f(x.start, y.origin, line);
        glVertex3f(x.end, y.origin, line);
    }
    glEnd();
}

} // namespace Korvo::DataModel::GUIWidgets
