#include "client/views/matchmaking/GameModePopup.h"

#include "client/controller/WindowEvent.h"
#include "client/ui/button/BitmapTextButton.h"
#include "client/views/matchmaking/DeckSelectPopup.h"
#include "rules/state/content/GameModesModel.h"

namespace quill {

INJECTABLE(GameModePopup)

namespace {

constexpr double TITLE_Y = -226;  // from the middle
constexpr double PITCH = 81;

}  // namespace

void GameModePopup::init() {
    requireCms();
    preloadSheet("ui-newgame-live");
    preloadBackground(DeckSelectPopup::COVER);
}

void GameModePopup::compose() {
    composeWithoutBlur(Shrouds::DARK);
    const auto modes = modes_->all(cmsVersion());
    addLabel(localeText("gameMode.title"), 0, TITLE_Y, {.size = 34});
    double y = -PITCH * double(modes.size()) / 2;
    for (const GameMode* mode : modes) {
        const auto button = addButton("gameModeBg", localeText("mode." + mode->name), 0, y,
                                      {.sound = ClickSounds::NAVIGATE}, [this, name = mode->name] {
                                          tell(WindowResult::MODE_SELECTED, name);
                                          close();
                                      });
        button->setX(0);
        y += PITCH;
    }
}

}  // namespace quill
