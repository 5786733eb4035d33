#pragma once

#include <functional>
#include <memory>
#include <string>

#include "base/Inject.h"
#include "platform/display/Container.h"
#include "platform/text/Text.h"

namespace platform {
class NativeStage;
}

namespace quill {

class FastEventBus;
class ICustomTextInput;
class Injector;
class PlatformConstants;
class UIScaling;
class ViewController;

/// A place in which the player types one line. The system draws the letters above everything, so
/// they hide while a popup covers the place.
class TextField : public platform::Container {
public:
    TextField(double width, double height, double size, platform::TextAlign align);
    void postConstruct();

    ICustomTextInput& input() const { return *input_; }
    std::string text() const;
    /// Calls the function with the text when the player presses Enter.
    void onEnter(std::function<void(const std::string& text)> entered);
    /// On a desk the player can type at once, also after a popup has covered the place, or after
    /// a click beside it.
    void keepFocus();
    /// A click on the box around the place means the place, too.
    void answerFor(platform::DisplayObject& box);
    /// Hides the letters as well.
    void setVisible(bool visible) override;

    void dispose() override;

private:
    void place();
    void showOrHide();

    Inject<FastEventBus> fastBus_;
    Inject<Injector> injector_;
    Inject<platform::NativeStage> native_;
    Inject<PlatformConstants> platform_;
    Inject<UIScaling> scaling_;
    Inject<ViewController> viewControl_;
    std::shared_ptr<ICustomTextInput> input_;
    double width_;
    double height_;
    double size_;
    platform::TextAlign align_;
    bool keepsFocus_ = false;
};

}  // namespace quill
