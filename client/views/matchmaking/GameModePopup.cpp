#include "client/views/matchmaking/GameModePopup.h"

#include "client/controller/WindowEvent.h"
#include "client/ui/button/BitmapTextButton.h"
#include "rules/content/GameModesModel.h"

namespace quill {

INJECTABLE(GameModePopup)

namespace {

constexpr double WIDTH = 400;
constexpr double HEIGHT = 480;
constexpr double HEAD = 90;

}  // namespace

void GameModePopup::init() {
    requireCms();
    preloadSheet("ui-newgame-live");
}

void GameModePopup::compose() {
    composeWithoutBlur(Shrouds::DARK);
    addBox("newGameFriendsListBg_live", -WIDTH / 2, -HEIGHT / 2, WIDTH, HEIGHT, 25);
    centre(addText(localeText("gameMode.title"), 0, 48 - HEIGHT / 2,
                   {.size = 34, .color = Letters::BROWN}));
    double y = HEAD - HEIGHT / 2;
    for (const GameMode* mode : modes_->all(cmsVersion())) {
        const auto button = addButton("gameModeBg", localeText("mode." + mode->name), 0, y,
                                      {.sound = ClickSounds::NAVIGATE}, [this, name = mode->name] {
                                          tell(WindowResult::MODE_SELECTED, name);
                                          close();
                                      });
        button->setX(0);
        y += button->height() + 15;
    }
}

}  // namespace quill
