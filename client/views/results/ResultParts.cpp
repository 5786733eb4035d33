/*
 * Draws the two moving parts of the result popup: a bar that can run past its end and begin again,
 * and rockets that burst over and over. ExpMeter is driven from outside through setValue, while
 * Fireworks runs itself, as burst and rest keep scheduling each other until the group's life ends.
 */
#include "client/views/results/ResultParts.h"

#include <cmath>

#include "client/framework/assets/TextureAtlasLoader.h"
#include "platform/display/AnimationClock.h"
#include "platform/display/Display.h"
#include "platform/display/FrameClip.h"

namespace quill {

INJECTABLE(ExpMeter)
INJECTABLE(Fireworks)

namespace {

constexpr double FILL_START = 13;  // where an empty bar ends
constexpr double FILL_WIDTH = 265;

// Gives the part of the current level, with whole numbers counted as full: 1.4 gives 0.4, but 2
// gives 1, not 0.
double partOf(double value) { return value > 1 ? value - std::ceil(value) + 1 : value; }

constexpr struct {
    double x, y;
    double delay;  // seconds
} ROCKETS[] = {
    {57, 62, 0}, {258, 127, 0.0833}, {690, 62, 0.1667}, {130, 262, 0.4166}, {640, 190, 0.55}};
constexpr double BURST = 0.6666;
// Burst and pause add up to one second, so the rockets keep the distance in time that their delays
// gave them.
constexpr double PAUSE = 1 - BURST;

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
    // Only the step from below 1 counts, so going from 1.9 to 2.1 reports nothing. value_ is
    // stored before the call, so onFull already reads the new value.
    const bool isFull = value >= 1 && value_ < 1;
    value_ = value;
    if (isFull && onFull) onFull();
    // The bar is cut, not stretched: at 0.4 it is visible up to 13 + 0.4 * 265 = 119.
    fill_->setClip(platform::Rectangle{0, 0, FILL_START + partOf(value) * FILL_WIDTH, height()});
}

void Fireworks::postConstruct() {
    const auto frames = sheets_->getTextureList("ui-victoryPopup", "fireworks");
    // Without pictures rockets_ stays empty and nothing is scheduled, so burst and rest never
    // index into it.
    if (frames.empty()) return;
    setTouchable(false);
    for (int i = 0; i < static_cast<int>(std::size(ROCKETS)); ++i) {
        const auto rocket = std::make_shared<platform::FrameClip>(frames, 60);
        rocket->stop();
        rocket->setVisible(false);
        rockets_.push_back(add(rocket, ROCKETS[i].x, ROCKETS[i].y));
        display_->animations().add(rocket);
        tweener_->after(ROCKETS[i].delay, life(), [this, i] { burst(i); });
    }
}

void Fireworks::burst(int rocket) {
    rockets_[rocket]->setVisible(true);
    rockets_[rocket]->play();
    tweener_->after(BURST, life(), [this, rocket] { rest(rocket); });
}

void Fireworks::rest(int rocket) {
    rockets_[rocket]->stop();
    rockets_[rocket]->setVisible(false);
    tweener_->after(PAUSE, life(), [this, rocket] { burst(rocket); });
}

void Fireworks::dispose() {
    // The display's animations were given each rocket in postConstruct, so they must be taken out
    // before the list that knows them is cleared.
    for (const auto& rocket : rockets_) display_->animations().remove(*rocket);
    rockets_.clear();
    Group::dispose();
}

}  // namespace quill
