#pragma once

#include <string>

#include "platform/display/Display.h"
#include "platform/display/DisplayObject.h"

namespace platform {

/// Shows how quickly the display is drawn and what it takes, in letters of its own.
class StatisticsPanel : public DisplayObject {
public:
    StatisticsPanel();

    /// Counts a frame; the numbers change once a second.
    void count(double seconds, const Display::Statistics& statistics);

    Rectangle contentBounds() const override;
    void draw(Painter& painter) override;

private:
    int frames_ = 0;
    double seconds_ = 0;
    std::string text_;
};

}  // namespace platform
