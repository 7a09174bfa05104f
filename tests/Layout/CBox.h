// A leaf for layout tests: as large as it is told, and telling where it was placed.
#pragma once

#include "Korvo/Layout/CLayoutCell.h"
#include "Korvo/Layout/CLayoutOptions.h"

#include <string>

namespace Korvo::Layout {

// Its size follows natural_ only while it is dirty, so a size given by a parent survives further
// calls of Measure.
class CBox : public CLayoutCell {
public:
    CBox(int width, int height, int* deleted = nullptr) : natural_(width, height), deleted_(deleted) {}
    // The counter belongs to the test and must outlive the box; null means that nobody counts.
    ~CBox() override {
        if (deleted_) ++*deleted_;
    }
    void Clear() override {}
    void Measure() override {
        if (!dirty_.IsDirty()) return;
        SetSize(natural_);
        dirty_.ClearDirty();
    }
    void Place(const Core::C2DPoint& position) override {
        SetPosition(position);
        ++placements;
    }
    // Changing natural_ alone would have no effect on a clean box, hence the update.
    void Grow(int width, int height) {
        natural_ = {width, height};
        UpdateLayout();
    }

    int placements = 0;

private:
    Core::C2DPoint natural_;
    int* deleted_;

    friend std::string Where(const CBox& box) {
        return std::to_string(box.GetPosition().x) + "," + std::to_string(box.GetPosition().y) + " " +
               std::to_string(box.GetSize().x) + "x" + std::to_string(box.GetSize().y);
    }
};

template <class... TBoxes>
std::string Where(const CBox& first, const TBoxes&... others) {
    // With one box left, the plain friend function wins over the template with an empty pack and
    // ends the recursion.
    return Where(first) + " | " + Where(others...);
}

} // namespace Korvo::Layout
