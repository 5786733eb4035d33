#include "client/views/screens/MenuScreen.h"

#include "client/controller/MenuEvent.h"

namespace quill {

void MenuScreen::init() {
    dock(Dock::UPPER_LEFT);
    requireCms();
    requireDLC();
    preloadImage(frame_.ground);
}

void MenuScreen::compose() {
    addBackground(frame_.ground, frame_.held);
    backButton_ = addWayBack([this] { goBack(); }, frame_.back);
}

void MenuScreen::goBack() { send(MenuEvent::BACK); }

}  // namespace quill
