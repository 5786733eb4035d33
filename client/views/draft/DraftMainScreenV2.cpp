/*
 * Shows the tournament run from the models and lets one button do whatever fits their state.
 * DraftEvent::UPDATE leads to refresh(), which redraws runs, prizes, deck and button; a change in
 * the queue redraws the button alone. While a deck is built, showPicks() fades main_ out and
 * picks_ in. Both use the same row of small cards, and isPicking_ decides whether refresh() may
 * fill it. The events can come before compose() has built the parts, so the handlers test button_
 * first.
 */
#include <algorithm>
#include <functional>
#include <memory>
#include <string>

#include "client/controller/DialogPopupController.h"
#include "client/controller/WindowController.h"
#include "client/core/draft/DraftGroupsModel.h"
#include "client/core/draft/DraftLoader.h"
#include "client/core/draft/RedeemCompleteDraft.h"
#include "client/core/draft/TournamentEventsModel.h"
#include "client/core/draft/UserDraftModel.h"
#include "client/core/match/ResumeMatch.h"
#include "client/core/matchmaking/RealtimeQueueManager.h"
#include "client/core/matchmaking/StartMatchModel.h"
#include "client/framework/sockets/SocketService.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/ui/list/List.h"
#include "client/views/currencies/PointsDisplay.h"
#include "client/views/decks/MiniDeckDisplay.h"
#include "client/views/draft/DraftPrizes.h"
#include "client/views/draft/DraftViewManager.h"
#include "client/views/draft/DrawDraftGroup.h"
#include "client/views/draft/TournamentPromise.h"
#include "client/views/packs/DrawPack.h"
#include "client/views/screens/MenuScreen.h"
#include "client/views/tooltips/HelperBox.h"
#include "rules/state/match/RealtimeEvent.h"

namespace quill {

class DraftPaymentView;

/// The tournament: the player's run with its deck, what these days' event offers, and one button
/// for whatever comes next. Decks are built here too, in place of all that.
class DraftMainScreenV2 : public MenuScreen {
public:
    DraftMainScreenV2();

protected:
    void init() override;
    void onContent() override;
    void compose() override;

private:
    void addRuns();

    void refresh();
    void refreshButton();
    bool isSearching() const;
    bool isIdle() const;
    void tapButton();
    void openEntry();
    void showPicks(bool show);

    Inject<DraftGroupsModel> groups_;
    Inject<DraftLoader> loader_;
    Inject<DrawDraftGroup> drawRun_;
    Inject<DrawPack> packs_;
    Inject<RealtimeQueueManager> queue_;
    Inject<RedeemCompleteDraft> redeem_;
    Inject<ResumeMatch> resume_;
    Inject<StartMatchModel> matches_;
    Inject<TournamentEventsModel> events_;
    Inject<UserDraftModel> draft_;
    Inject<WindowController> windows_;

    // What gives way while a deck is built. The deck's row is not part of it and stays in sight.
    std::shared_ptr<Group> main_;
    List<DraftGroup> runs_;
    std::shared_ptr<DraftPrizes> prizes_;
    // Null until compose(), which tells refresh() and refreshButton() whether there is anything to
    // draw on.
    std::shared_ptr<BitmapTextButton> button_;
    std::shared_ptr<MiniDeckDisplay> deck_;
    std::shared_ptr<DraftViewManager> picks_;
    bool isPicking_ = false;
};

INJECTABLE(DraftMainScreenV2)

namespace {

constexpr const char* STATUS = "groupsLoaded";
constexpr platform::Point RUNS{0, 72};
constexpr platform::Point PRIZES{568, 226};
constexpr double PRIZES_SCALE = 1.12;
constexpr platform::Point BUTTON{408, 376};
constexpr double RUN_HEIGHT = 148;
constexpr MiniDeckDisplay::Arrows DECK_ARROWS{357, 731};  // between the cards that are offered

constexpr double BEFORE_ENTRY = 0.2;  // seconds
constexpr double FADING = 0.5;

}  // namespace

DraftMainScreenV2::DraftMainScreenV2()
    : MenuScreen({.ground = "background/qm_draft_bg.jpg", .back = "draftModeBack"}) {}

void DraftMainScreenV2::init() {
    MenuScreen::init();
    for (const char* sheet : {"ui-draft", "ui-draftLive", "ui-factionTiles"}) preloadSheet(sheet);
    // Announced here because onContent() may complete the step at once.
    addLoadStep(STATUS);
    listen(DraftEvent::UPDATE, &DraftMainScreenV2::refresh);
    listen(RealtimeEvent::QUEUE_UPDATE, &DraftMainScreenV2::refreshButton);
}

void DraftMainScreenV2::onContent() {
    for (const std::string& picture : packs_->pictures(cmsVersion())) preloadIfThere(picture);
    // Groups that are there already are not loaded a second time.
    if (loader_->isLoaded()) return completeLoadStep(STATUS);
    loader_->load(cmsVersion(), completeOrAbandon(STATUS));
}

void DraftMainScreenV2::compose() {
    MenuScreen::compose();
    main_ = addGroup();
    main_->addPart<PointsDisplay>(PointsDisplay::USUAL_PLACE.x, PointsDisplay::USUAL_PLACE.y)
        ->setup();
    const auto event = main_->addPart<TournamentPromise>(0, 0, cmsVersion());
    addRuns();
    prizes_ = main_->addPart<DraftPrizes>(PRIZES.x, PRIZES.y);
    prizes_->setScale(PRIZES_SCALE);
    button_ = main_->addButton("draftMainButton_live", {}, BUTTON.x, BUTTON.y,
                               {.size = 40, .sound = ClickSounds::NONE}, [this] { tapButton(); });
    // The row and the help box are made without a parent, since the view manager needs both when
    // it is built. They get their places further down.
    deck_ = drawer_->injector().instantiate<MiniDeckDisplay>(cmsVersion(), DECK_ARROWS);
    const auto help = drawer_->injector().instantiate<HelperBox>();
    picks_ = addPart<DraftViewManager>(0, 0, cmsVersion(), deck_, help);
    // Set before begin() can be called below, so that a draft under way finds it.
    picks_->setPicksModeDisplay = [this](bool show) { showPicks(show); };
    picks_->setVisible(false);
    addDocked(Dock::BOTTOM_LEFT)->add(deck_);
    // Added last, so that it lies above the rest.
    add(help);
    if (draft_->isUnderWay()) picks_->begin();
    refresh();
    // The entry opens by itself when the event shows no present, or when the player has a free
    // entry.
    if (!event->hasPresent() || groups_->freeEntryCount() > 0) {
        after(BEFORE_ENTRY, [this] {
            // Asked after the pause and not before, as a draft or a run may have begun meanwhile.
            if (isIdle()) openEntry();
        });
    }
}

// ---- The run ----

void DraftMainScreenV2::addRuns() {
    // The id as key lets the list match a run to its old row and update that in place. The cast
    // below relies on the rows being those that build() has made.
    runs_ = main_->addList<DraftGroup>(
        RUNS.x, RUNS.y, 1136, RUN_HEIGHT, {.centerH = true},
        {.key = [](const DraftGroup& group) { return std::to_string(group.id); },
         .draw = [this](const DraftGroup& group) { return drawRun_->build(group); },
         .update =
             [this](platform::DisplayObject& row, const DraftGroup& group) {
                 drawRun_->update(static_cast<DraftGroupSprite&>(row), group);
             }});
    runs_.onSelect([this](const DraftGroup& group) {
        // A tap on a run that is not complete does nothing, not even a sound.
        if (!group.isGroupComplete()) return;
        sound_->playSound(SoundKey::UI_BUTTON);
        redeem_->execute(group.id);
    });
}

void DraftMainScreenV2::refresh() {
    if (!button_) return;
    const auto live = groups_->live();
    runs_.setRows(live);
    // Whoever comes too late for the first match has their entry back instead.
    const bool isPlayed =
        !live.empty() && !(live.front().isGroupComplete() && live.front().gameResults.empty());
    // A complete run without results hides the prizes. One that has just begun shows them with no
    // wins.
    prizes_->setVisible(isPlayed);
    if (isPlayed) {
        prizes_->show(live.front().tournamentMode, cmsVersion(), live.front().getWinCount());
    }
    // While picking, the row shows the deck that is being built, and an update must not put the
    // run's deck in its place.
    if (!isPicking_) {
        deck_->setData(live.empty() ? std::vector<UserCard>() : live.front().liveDeckList);
    }
    refreshButton();
}

bool DraftMainScreenV2::isIdle() const { return !draft_->isUnderWay() && groups_->live().empty(); }

bool DraftMainScreenV2::isSearching() const {
    // A search that has its own window doesn't count, so the button then keeps its usual text and
    // task.
    return !queue_->hasWindow() && queue_->isInSealedQueue();
}

void DraftMainScreenV2::refreshButton() {
    if (!button_) return;
    // The dots of an earlier search must end first, or they would write over the text that is set
    // below.
    endDots();
    if (isSearching()) {
        return sayWithDots(localeText("matchmaking.searching"),
                           [this](const std::string& text) { button_->setText(text); });
    }
    const auto live = groups_->live();
    const bool isOver = !live.empty() && live.front().isGroupComplete();
    button_->setText(localeText(isOver ? "sealedDeck.redeem" : "draft.start"));
}

// The order of the cases matters. A search is cancelled before anything else, then an open match
// is resumed, then a complete run redeemed. Only after these is the event's end looked at, so a
// match that is still open can be finished when the event is over.
void DraftMainScreenV2::tapButton() {
    if (isSearching()) {
        sound_->playSound(SoundKey::BACK);
        return matches_->cancelRealtimeQueue();
    }
    const auto live = groups_->live();
    // Looks through all live runs, while the cases below go by the first one.
    const auto played = std::ranges::find_if(
        live, [](const DraftGroup& group) { return !group.activeMatches.empty(); });
    if (played != live.end()) {
        sound_->playSound(SoundKey::UI_BATTLE);
        return resume_->execute(played->activeMatches.front(), ServerName::MULTIPLAYER_SERVER);
    }
    // What was won stays won.
    if (!live.empty() && live.front().isGroupComplete()) {
        sound_->playSound(SoundKey::UI_BUTTON);
        return redeem_->execute(live.front().id);
    }
    // Stands before both the entry and a new match, since either needs a running event.
    if (!events_->isEventInProgress()) {
        sound_->playSound(SoundKey::DEAD_BUTTON);
        dialogs_->basic(localeText("tournament.eventOver"));
        return;
    }
    if (live.empty()) {
        sound_->playSound(SoundKey::UI_BUTTON);
        return openEntry();
    }
    sound_->playSound(SoundKey::UI_BATTLE);
    // What is left is a run that is neither complete nor in a match, so its next match is sought.
    matches_->startTournamentMatch();
}

void DraftMainScreenV2::openEntry() {
    // The line may have broken before they heard that they are in.
    if (draft_->isUnderWay()) return picks_->begin();
    windows_->showWindow<DraftPaymentView>();
}

// ---- Building a deck ----

void DraftMainScreenV2::showPicks(bool show) {
    // Stores the new state and compares the old one in one step. Being told the same twice starts
    // no second fade.
    if (std::exchange(isPicking_, show) == show) return;
    const auto fade = [this](const std::shared_ptr<platform::DisplayObject>& layer, bool isShown) {
        // The layer must be visible during the fade, also the one that goes; it is hidden at the
        // end.
        layer->setVisible(true);
        layer->setAlpha(isShown ? 0 : 1);
        // The end of the fade goes by isPicking_ as it is then, not by isShown. If the display is
        // switched back within the half second, the end of the older fade can't hide the layer
        // that is wanted again: picks_ shows while picking, main_ otherwise.
        tweener_->to(layer, FADING, {{platform::ALPHA, isShown ? 1.0 : 0.0}},
                     {.onComplete = life().guard(
                          [this, layer] { layer->setVisible((layer == picks_) == isPicking_); })});
    };
    fade(picks_, show);
    fade(main_, !show);
    // isPicking_ is down by now, so this fills the row with the run's deck, which refresh() had
    // left alone meanwhile.
    if (!show) refresh();
}

}  // namespace quill
