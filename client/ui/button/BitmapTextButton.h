#pragma once

#include <functional>
#include <memory>
#include <string>

#include "framework/injector/Inject.h"
#include "platform/display/Container.h"
#include "platform/tween/Tweener.h"

namespace platform {
class Fonts;
class Texture;
struct TouchEvent;
}  // namespace platform

namespace client {

class SoundSystem;

/// A picture with a label that does something when it is tapped. It shrinks a little under the finger.
class BitmapTextButton : public platform::Container {
public:
    BitmapTextButton(std::shared_ptr<platform::Texture> picture, std::string label,
                     std::function<void()> clicked);
    void postConstruct();

private:
    void onTouch(const platform::TouchEvent& event);
    void onTap();

    Inject<platform::Fonts> fonts_;
    Inject<platform::Tweener> tweener_;
    Inject<SoundSystem> sound_;
    std::shared_ptr<platform::Texture> picture_;
    std::string label_;
    std::function<void()> clicked_;
    std::shared_ptr<platform::Container> content_;
};

}  // namespace client
