#include "client/views/screens/MenuScreen.h"

#include "client/controller/MenuEvent.h"
#include "client/controller/StateEvent.h"

namespace quill {

namespace {

constexpr platform::Point BACK{4, 9};

}  // namespace

void MenuScreen::init() {
    dock(Dock::UPPER_LEFT);
    requireCms();
    requireDLC();
    preloadImage(frame_.ground);
}

void MenuScreen::compose() {
    addBackground(frame_.ground, frame_.held);
    backButton_ = addButton(frame_.back, localeText("hud.back"), BACK.x, BACK.y,
                            {.sound = ClickSounds::BACK}, [this] { goBack(); });
}

void MenuScreen::goBack() { send(MenuEvent::BACK); }

void MenuScreen::switchState(const char* state) { send(StateEvent::SWITCH_STATE, {state}); }

}  // namespace quill
