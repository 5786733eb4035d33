#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "client/ui/Group.h"
#include "platform/tween/Property.h"
#include "platform/tween/Tweener.h"

namespace platform {
class Display;
class FrameClip;
}  // namespace platform

namespace quill {

class TextureAtlasLoader;

/// The bar of a player's experience.
class ExpMeter : public Group {
public:
    void postConstruct();

    /// How far the bar is filled; whole numbers count levels, so 1.4 is a bar filled by 0.4 that
    /// was full before.
    double value() const { return value_; }
    void setValue(double value);
    /// Called whenever the bar has become full.
    std::function<void()> onFull;

private:
    std::shared_ptr<Group> fill_;
    double value_ = 0;
};

inline constexpr platform::Property<ExpMeter> VALUE{
    "value", [](const ExpMeter& meter) { return meter.value(); },
    [](ExpMeter& meter, double value) { meter.setValue(value); }};

/// Rockets that burst once a second, each at its own place and time.
class Fireworks : public Group {
public:
    void postConstruct();
    void dispose() override;

private:
    void burst(int rocket);
    void rest(int rocket);

    Inject<TextureAtlasLoader> sheets_;
    Inject<platform::Display> display_;
    Inject<platform::Tweener> tweener_;
    std::vector<std::shared_ptr<platform::FrameClip>> rockets_;
};

}  // namespace quill
