#include "client/views/results/ExpMeter.h"

#include <cmath>

namespace quill {

INJECTABLE(ExpMeter)

namespace {

constexpr double FILL_START = 13;  // where an empty bar ends
constexpr double FILL_WIDTH = 265;

double partOf(double value) { return value > 1 ? value - std::ceil(value) + 1 : value; }

}  // namespace

void ExpMeter::postConstruct() {
    addImage("victoryXPBg");
    fill_ = addGroup();
    fill_->addImage("victoryXPBar", 5, 5);
    addImage("victoryXPFrame");
    setValue(0);
}

void ExpMeter::setValue(double value) {
    // A server that knows no end of the level sends what can't be divided by.
    if (!std::isfinite(value)) value = 0;
    const bool isFull = value >= 1 && value_ < 1;
    value_ = value;
    if (isFull && onFull) onFull();
    fill_->setClip(platform::Rectangle{0, 0, FILL_START + partOf(value) * FILL_WIDTH, height()});
}

}  // namespace quill
