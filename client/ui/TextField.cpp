#include "client/ui/TextField.h"

#include "base/Injector.h"
#include "client/controller/Layers.h"
#include "client/controller/ViewController.h"
#include "client/controller/WindowEvent.h"
#include "client/framework/config/PlatformConstants.h"
#include "client/framework/display/UIScaling.h"
#include "client/framework/input/ICustomTextInput.h"
#include "client/framework/input/TapEvents.h"
#include "client/ui/Presets.h"
#include "platform/app/NativeStage.h"
#include "platform/text/TextInput.h"

namespace quill {

INJECTABLE(TextField)

TextField::TextField(double width, double height, double size, platform::TextAlign align)
    : width_(width), height_(height), size_(size), align_(align) {}

void TextField::postConstruct() {
    input_ = injector_->instantiate<ICustomTextInput>();
    input_->load({.scaleX = scaling_->scaleX(),
                  .scaleY = scaling_->scaleY(),
                  .width = width_,
                  .height = height_,
                  .fontSize = size_,
                  .align = align_,
                  .color = Letters::BROWN});
    input_->setVisible(false);
    input_->activate();
    events().listen(platform::DisplayEvent::ADDED_TO_STAGE, life(), this, &TextField::place);
    events().listen(platform::DisplayEvent::REMOVED_FROM_STAGE, life(), this,
                    &TextField::showOrHide);
    fastBus_->listen(UIEvent::SCALED, life(), this, &TextField::place);
    fastBus_->listen(WindowEvent::WAS_SHOWN, life(), this, &TextField::showOrHide);
    fastBus_->listen(WindowEvent::WAS_HIDDEN, life(), this, &TextField::showOrHide);
    // Whatever was clicked has taken the keyboard, but only another field has a use for it.
    native_->listen(platform::StageEvent::POINTER_UP, life(), [this] {
        if (keepsFocus_ && !native_->takesText()) showOrHide();
    });
}

void TextField::place() {
    const platform::Matrix matrix = toStage();
    input_->moveTo({.globalPt = {matrix.tx, matrix.ty},
                    .scaleX = matrix.a,
                    .scaleY = matrix.d,
                    .width = width_,
                    .height = height_,
                    .fontSize = size_});
    showOrHide();
}

void TextField::setVisible(bool visible) {
    Container::setVisible(visible);
    showOrHide();
}

void TextField::showOrHide() {
    // Cards and hints may lie on the layer of the windows too; they cover nothing.
    const auto popup = viewControl_->getWindowView().top();
    const bool isFree = visible() && isOnStage() && (!popup || popup->contains(this));
    input_->setVisible(isFree);
    if (isFree && keepsFocus_) input_->focus();
}

std::string TextField::text() const { return input_->text(); }

void TextField::onEnter(std::function<void(const std::string&)> entered) {
    input_->events().listen(platform::TextInput::KEY_DOWN, life(),
                            [this, entered = std::move(entered)](const platform::Key& key) {
                                if (key.code == platform::KeyCode::RETURN && !key.repeated) {
                                    entered(text());
                                }
                            });
}

void TextField::keepFocus() {
    keepsFocus_ = platform_->isPC();
    showOrHide();
}

void TextField::answerFor(platform::DisplayObject& box) {
    box.events().listen(TAP, life(), [this] { input_->focus(); });
}

void TextField::dispose() {
    if (disposed()) return;
    input_->deactivate();
    Container::dispose();
}

}  // namespace quill
