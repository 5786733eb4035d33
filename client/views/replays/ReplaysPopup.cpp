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
constexpr double ROW_WIDTH = 560;
constexpr double ROW_HEIGHT = 76;
constexpr double WATCHED = 0.5;  // how much is seen of it

}  // namespace

void ReplaysPopup::init() {
    PagePopup::init();
    addLoadStep(LIST);
    loader_->load(
        life().guard([this](bool success) { success ? completeLoadStep(LIST) : abandon(); }));
}

void ReplaysPopup::compose() {
    composePage(localeText("replays.title"));
    if (loader_->getReplays().empty()) sayInstead(localeText("replays.none"));
    list_ = addRows<Replay>(ROW_WIDTH, 8,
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
