/*
 * Shows the player's replays as a scrolling list and starts the one that is chosen. init starts
 * loading the replays and makes the popup wait for them, so compose can read them from the loader
 * at once. The list calls drawRow for a replay, which places the two players on either side of a
 * narrow middle column with the turn count and the age. Choosing a row hands its replay to
 * ShowReplay, and the model of watched replays decides which rows look disabled.
 */
#include <algorithm>

#include "client/core/replays/Replays.h"
#include "client/core/replays/ShowReplay.h"
#include "client/core/servers/ServerClock.h"
#include "client/framework/localization/TimerDisplay.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/ui/button/Button.h"
#include "client/ui/list/List.h"
#include "client/views/popups/SpecialPopupView.h"
#include "client/views/ranks/DrawRankBadge.h"
#include "client/views/screens/MaudsBox.h"

namespace quill {

/// The matches that can be watched again; those that were are dimmed.
class ReplaysPopup : public SpecialPopupView {
protected:
    void init() override;
    void compose() override;

private:
    std::shared_ptr<platform::DisplayObject> drawRow(const Replay& replay);
    std::string ageOf(const Replay& replay) const;
    void drawPlayer(Group& row, const wire::ReplayPlayer& player, const char* ground, double x,
                    bool isRight);

    Inject<DrawRankBadge> badges_;
    Inject<ReplayWatchedModel> watched_;
    Inject<ReplaysLoader> loader_;
    Inject<ServerClock> date_;
    Inject<ShowReplay> show_;
    Inject<TimerDisplay> times_;
    List<Replay> list_;
};

INJECTABLE(ReplaysPopup)

namespace {

constexpr const char* LIST = "replays";
// Seen from the corner of the cover.
constexpr platform::Point ROWS{43, 124};
constexpr double ROWS_WIDTH = 814;
constexpr double ROWS_HEIGHT = 430;
constexpr double ROW_WIDTH = 812;
// Seen from the corner of a row: a player's part, from its outer to its inner end.
constexpr double PART_WIDTH = 344;
constexpr double PART_Y = 15;
constexpr double TILE_WIDTH = 46;
constexpr double GAP = 90;  // between the players

}  // namespace

void ReplaysPopup::init() {
    requireCms();
    preloadBackground("background/qm_replay_popup.png");
    for (const char* sheet : {"ui-options", "ui-draft", "ui-replays"}) preloadSheet(sheet);
    // The step is added before loading starts, so that an answer finds it there, however early it
    // comes. A failed load abandons the step instead of leaving the popup waiting.
    addLoadStep(LIST);
    loader_->load(completeOrAbandon(LIST));
}

void ReplaysPopup::compose() {
    SpecialPopupView::compose();
    const auto cover = addPage();
    cover->addLabel(localeText("replays.title"), centerX() - 3, 66, {.size = 40});
    if (loader_->getReplays().empty()) {
        cover->addPart<MaudsBox>(centerX() - 3 - MaudsBox::SIZE.x / 2, 220,
                                 localeText("replays.none"));
    }
    // Rows are told apart by the replay's _id, so it has to be unique within the list. With no
    // replays the list is still made, and stays empty behind the message.
    list_ = cover->addList<Replay>(
        ROWS.x, ROWS.y, ROWS_WIDTH, ROWS_HEIGHT, {.gapY = 8, .scrollY = true, .centerH = true},
        {.key = [](const Replay& replay) { return replay._id; },
         .draw = [this](const Replay& replay) { return drawRow(replay); }});
    list_.onSelect([this](const Replay& replay) {
        sound_->playSound(SoundKey::UI_BATTLE);
        show_->execute(replay);
    });
    list_.setRows(loader_->getReplays());
}

std::shared_ptr<platform::DisplayObject> ReplaysPopup::drawRow(const Replay& replay) {
    const auto row = injector_->instantiate<Button>();
    row->addImage("replayItemBg");
    // The left part runs from 15 to 359 and the right one begins at 453. That leaves 94 between
    // them, of which the words in the middle may take GAP.
    drawPlayer(*row, replay.player2, "replayItemRedBg", 15, false);
    drawPlayer(*row, replay.player1, "replayItemBlueBg", 453, true);
    const auto write = [&](const std::string& words, double y) {
        row->addLabel(words, ROW_WIDTH / 2 - 3, y,
                      {.size = 16, .color = Letters::BROWN, .widest = GAP});
    };
    write(localeText("replay.turnCount", {std::to_string(replay.turnCount)}), 50);
    write(ageOf(replay), 70);
    row->setSubtleDisable(true);
    if (watched_->isWatched(replay._id)) row->showAsDisabled();
    return row;
}

std::string ReplaysPopup::ageOf(const Replay& replay) const {
    // A start of 0 means that none is known, and the line stays empty.
    if (replay.begun == 0) return {};
    // An age below 60, or a negative one when begun lies ahead of the clock, is told as 60.
    const double age = std::max(60.0, date_->now() - replay.begun);
    return localeText("replay.age", {times_->getSimpleText(age)});
}

/// Names stand at the outer ends, stars and factions at the inner ones.
void ReplaysPopup::drawPlayer(Group& row, const wire::ReplayPlayer& player, const char* ground,
                              double x, bool isRight) {
    constexpr double MARGIN = 18;
    row.addImage(ground, x, PART_Y);
    // The two parts mirror each other: the left one at 15 has its outer edge at 33 and its inner
    // one at 325, the right one at 453 has them at 779 and 487.
    const double outer = x + (isRight ? PART_WIDTH - MARGIN : MARGIN);
    const auto write = [&](const std::string& words, double y, const TextStyle& style) {
        const auto text = row.addText(words, outer, PART_Y + y, style);
        // Names may be 206 wide, which leaves room for three tiles. The pivot lies at the outer
        // end, so a longer name grows towards the middle.
        text->setWidest(PART_WIDTH - 3 * TILE_WIDTH);
        setDockPivot(*text, isRight ? Dock::CENTER_RIGHT : Dock::CENTER_LEFT);
    };
    // The winner's name moves up by 10 to make room for the line below it.
    write(player.name, player.hasWon ? 34 : 44, {.size = 28});
    if (player.hasWon) {
        write(localeText("replay.hasWon"), 66, {.size = 18, .color = Letters::YELLOW});
    }
    const double inner = isRight ? x + 34 : x + PART_WIDTH - 34;
    row.add(badges_->createStars(player.score), inner, PART_Y + 24)->setScale(0.7);
    // Half a tile back from inner, the first tile stands centred under the stars; further ones
    // follow towards the outer end, on the left at 302, then 256.
    double tile = inner - TILE_WIDTH / 2;
    for (const std::string& team : player.teams) {
        const std::string key = "replayMiniTile_" + team;
        // A team without a picture is passed over before tile moves on, so it leaves no gap.
        if (!drawer_->has(key)) continue;
        row.addImage(key, tile, PART_Y + 50);
        tile += isRight ? TILE_WIDTH : -TILE_WIDTH;
    }
}

}  // namespace quill
