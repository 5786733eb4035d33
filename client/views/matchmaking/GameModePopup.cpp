#include "client/views/matchmaking/GameModePopup.h"

#include "client/controller/WindowEvent.h"
#include "client/ui/button/BitmapTextButton.h"
#include "rules/content/GameModesModel.h"

namespace quill {

INJECTABLE(GameModePopup)

namespace {

constexpr double WIDTH = 400;
constexpr double HEAD = 90;
constexpr double PITCH = 81;
constexpr double FOOT = 10;

}  // namespace

void GameModePopup::init() {
    requireCms();
    preloadSheet("ui-newgame-live");
}

void GameModePopup::compose() {
    composeWithoutBlur(Shrouds::DARK);
    const auto modes = modes_->all(cmsVersion());
    const double height = HEAD + PITCH * double(modes.size()) + FOOT;
    addBox("newGameFriendsListBg_live", -WIDTH / 2, -height / 2, WIDTH, height, 25);
    centre(addText(localeText("gameMode.title"), 0, 48 - height / 2,
                   {.size = 34, .color = Letters::BROWN}));
    double y = HEAD - height / 2;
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
