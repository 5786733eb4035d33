#include "client/ui/Popover.h"

#include "client/framework/display/UIScaling.h"
#include "client/framework/sound/SoundSystem.h"
#include "platform/display/Image.h"

namespace quill {

INJECTABLE(Popover)

void Popover::postConstruct() {
    shroud_ = add(std::make_shared<platform::Quad>(1, 1, 0x000000));
    shroud_->setAlpha(shade_.alpha);
    onTap(*shroud_, [this] { close(); });
    setVisible(false);
    listen(UIEvent::SCALED, &Popover::coverScreen);
}

void Popover::coverScreen() {
    if (isOpen_) cover(*shroud_, screen());
}

void Popover::open() {
    if (std::exchange(isOpen_, true)) return;
    parent()->setIndex(*this, parent()->count() - 1);
    coverScreen();
    setVisible(true);
    setAlpha(0);
    beginLoadingForThis(Lock::SHOW);
    tweener_->to(shared_from_this(), Fades::STANDARD.seconds, {{platform::ALPHA, 1}},
                 {.onComplete = life().guard([this] { endLoadingForThis(); })});
}

void Popover::close(const char* sound) {
    if (!std::exchange(isOpen_, false)) return;
    if (sound) sound_->playSound(sound);
    endLoadingForThis();
    tweener_->to(shared_from_this(), Fades::STANDARD.seconds, {{platform::ALPHA, 0}},
                 {.onComplete = life().guard([this] { setVisible(isOpen_); })});
    tell(CLOSED);
}

}  // namespace quill
