#pragma once

#include <functional>
#include <memory>
#include <string>

#include "framework/injector/Inject.h"
#include "platform/display/Container.h"
#include "platform/tween/Tweener.h"

namespace platform {
class Armature;
class Display;
class Fonts;
class Texture;
struct TouchEvent;
}  // namespace platform

namespace client {

class BoneAssetLoader;
class SoundSystem;

/// A picture with a label that does something when it is tapped. It shrinks a little under the
/// finger.
class BitmapTextButton : public platform::Container {
public:
    BitmapTextButton(std::shared_ptr<platform::Texture> picture, std::string label,
                     std::function<void()> clicked);
    void postConstruct();

    /// Shows that the button's work goes on; the label makes room meanwhile.
    void startSpinner();
    void endSpinner();

private:
    void onTouch(const platform::TouchEvent& event);
    void onTap();
    void addSpinner();

    Inject<platform::Display> display_;
    Inject<platform::Fonts> fonts_;
    Inject<platform::Tweener> tweener_;
    Inject<BoneAssetLoader> boneLoader_;
    Inject<SoundSystem> sound_;
    std::shared_ptr<platform::Texture> picture_;
    std::string label_;
    std::function<void()> clicked_;
    std::shared_ptr<platform::Container> content_;
    std::shared_ptr<platform::DisplayObject> text_;
    std::shared_ptr<platform::Armature> spinner_;
    bool spinning_ = false;
};

}  // namespace client
