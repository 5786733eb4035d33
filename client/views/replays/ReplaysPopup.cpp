#include "client/views/replays/ReplaysPopup.h"

#include "client/core/replays/ReplayWatchedModel.h"
#include "client/core/replays/ReplaysLoader.h"
#include "client/core/replays/ShowReplay.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/ui/Group.h"

namespace quill {

INJECTABLE(ReplaysPopup)

namespace {

constexpr const char* LIST = "replays";
constexpr double WIDTH = 640;
constexpr double HEIGHT = 500;
constexpr double ROW_WIDTH = 560;
constexpr double ROW_HEIGHT = 76;
constexpr double WATCHED = 0.5;  // how much is seen of it

}  // namespace

void ReplaysPopup::init() {
    preloadSheet("ui-newgame-live");
    addLoadStep(LIST);
    loader_->load(
        life().guard([this](bool success) { success ? completeLoadStep(LIST) : abandon(); }));
}

void ReplaysPopup::compose() {
    constexpr double HEAD = 80;
    composeWithoutBlur(Shrouds::STANDARD);
    addBox("newGameFriendsListBg_live", -WIDTH / 2, -HEIGHT / 2, WIDTH, HEIGHT, 25);
    centre(addText(localeText("replays.title"), 0, (HEAD - HEIGHT) / 2,
                   {.size = 34, .color = Letters::BROWN}));
    if (loader_->getReplays().empty()) {
        centre(addText(localeText("replays.none"), 0, 0, {.color = Letters::BROWN, .width = 400}));
    }
    list_ = addList<Replay>(-ROW_WIDTH / 2, HEAD - HEIGHT / 2, ROW_WIDTH, HEIGHT - HEAD - 24,
                            {.gapY = 8, .scrollY = true, .centerH = true},
                            {.key = [](const Replay& replay) { return replay.id; },
                             .draw = [this](const Replay& replay) { return drawRow(replay); }});
    list_.onSelect([this](const Replay& replay) {
        sound_->playSound("ui_battle");
        show_->execute(replay);
    });
    list_.setRows(loader_->getReplays());
}

std::shared_ptr<platform::DisplayObject> ReplaysPopup::drawRow(const Replay& replay) {
    const auto row = makeGroup();
    row->addBox("newGameTextBg_live", 0, 0, ROW_WIDTH, ROW_HEIGHT, 25);
    const std::string players =
        localeText("replay.versus", {replay.player1.name, replay.player2.name});
    sizeTextToFit(*centre(row->addText(players, ROW_WIDTH / 2, 26, {.color = Letters::BROWN})),
                  ROW_WIDTH - 40);
    centre(row->addText(localeText("replay.turnCount", {std::to_string(replay.turnCount)}),
                        ROW_WIDTH / 2, 54, {.size = 18, .color = Letters::BROWN}));
    if (watched_->isWatched(replay.id)) row->setAlpha(WATCHED);
    return row;
}

}  // namespace quill
