/*
 * Turns the time given to advance() into steps through a list of textures and draws the current
 * one. sinceFrame_ is the time not yet used up; setFrames() and stop() clear it, pause() keeps it.
 */
#include "platform/display/FrameClip.h"

#include "platform/display/Painter.h"
#include "platform/display/Texture.h"

namespace platform {

FrameClip::FrameClip(std::vector<std::shared_ptr<Texture>> frames, double framesPerSecond)
    : frames_(std::move(frames)), frameSeconds_(1 / framesPerSecond) {}

void FrameClip::setFrames(std::vector<std::shared_ptr<Texture>> frames) {
    frames_ = std::move(frames);
    frame_ = 0;
    sinceFrame_ = 0;
    changed();
}

void FrameClip::play() { playing_ = true; }
void FrameClip::pause() { playing_ = false; }

void FrameClip::stop() {
    playing_ = false;
    frame_ = 0;
    sinceFrame_ = 0;
    changed();
}

// One call may make several steps: at 12 frames a second, 0.25 seconds make three, and COMPLETE is
// told even if the last frame is only passed. A clip of one frame tells it at each step.
void FrameClip::advance(double seconds) {
    if (!playing_) return;
    // Steps as long as a frame must not fall behind by rounding.
    constexpr double ROUNDING = 1e-9;
    sinceFrame_ += seconds;
    // A listener may stop the clip or give it other frames.
    while (playing_ && !frames_.empty() && sinceFrame_ + ROUNDING >= frameSeconds_) {
        sinceFrame_ -= frameSeconds_;
        frame_ = (frame_ + 1) % frameCount();
        if (frameCount() > 1) changed();
        if (frame_ == frameCount() - 1) tell(COMPLETE);
    }
}

Rectangle FrameClip::contentBounds() const {
    // texture() throws on an empty list, so it must not be asked then.
    if (frames_.empty()) return {};
    return {0, 0, texture()->width(), texture()->height()};
}

void FrameClip::draw(Painter& painter) {
    if (!frames_.empty()) painter.picture(*texture());
}

void FrameClip::dispose() {
    playing_ = false;
    frames_.clear();
    frame_ = 0;
    DisplayObject::dispose();
}

}  // namespace platform
