#pragma once

#include <memory>
#include <vector>

#include "platform/display/AnimationClock.h"
#include "platform/display/DisplayObject.h"

namespace platform {

class Texture;

/// A picture that changes: a list of textures, shown one after another for ever while the clip is
/// on an animation clock.
class FrameClip : public DisplayObject, public Animated {
public:
    /// Told at the last frame of every pass.
    static constexpr Event<> COMPLETE{"complete"};

    explicit FrameClip(std::vector<std::shared_ptr<Texture>> frames, double framesPerSecond = 12);

    /// Also while it plays; it begins again at the first frame.
    void setFrames(std::vector<std::shared_ptr<Texture>> frames);
    void play();
    void stop();  // back to the first frame
    void pause();
    bool isPlaying() const { return playing_; }

    int frame() const { return frame_; }
    const std::shared_ptr<Texture>& texture() const { return frames_.at(frame_); }
    int frameCount() const { return static_cast<int>(frames_.size()); }

    void advance(double seconds) override;

    Rectangle contentBounds() const override;
    void draw(Painter& painter) override;
    void dispose() override;

private:
    std::vector<std::shared_ptr<Texture>> frames_;
    double frameSeconds_;
    double sinceFrame_ = 0;
    int frame_ = 0;
    bool playing_ = true;
};

}  // namespace platform
