#pragma once

#include <memory>
#include <vector>

#include "client/ui/Group.h"
#include "platform/tween/Tweener.h"

namespace platform {
class Display;
class FrameClip;
}  // namespace platform

namespace quill {

class TextureAtlasLoader;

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
