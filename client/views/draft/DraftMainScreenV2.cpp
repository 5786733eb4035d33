#include "client/views/draft/DraftMainScreenV2.h"

#include <algorithm>

#include "client/controller/DialogPopupController.h"
#include "client/controller/WindowController.h"
#include "client/core/content/LocalizedCMSText.h"
#include "client/core/draft/DraftLoader.h"
#include "client/core/draft/RedeemCompleteDraft.h"
#include "client/core/draft/TournamentEventsModel.h"
#include "client/core/draft/UserDraftModel.h"
#include "client/core/match/ResumeMatch.h"
#include "client/core/matchmaking/RealtimeQueueManager.h"
#include "client/core/matchmaking/StartMatchModel.h"
#include "client/core/servers/ServerConfigData.h"
#include "client/framework/localization/TimerDisplay.h"
#include "client/framework/sockets/SocketService.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/ui/Countdown.h"
#include "client/views/cards/CardPool.h"
#include "client/views/cards/DrawCard.h"
#include "client/views/castles/CastleFigure.h"
#include "client/views/currencies/PointsDisplay.h"
#include "client/views/decks/MiniDeckDisplay.h"
#include "client/views/draft/DraftPaymentView.h"
#include "client/views/draft/DraftPrizes.h"
#include "client/views/draft/DraftViewManager.h"
#include "client/views/draft/DrawDraftGroup.h"
#include "client/views/packs/DrawPack.h"
#include "client/views/tooltips/HelperBox.h"
#include "rules/state/match/RealtimeEvent.h"

namespace quill {

INJECTABLE(DraftMainScreenV2)

namespace {

constexpr const char* STATUS = "groupsLoaded";
constexpr platform::Point TIME{568, 38};
constexpr platform::Point RUNS{0, 72};
constexpr platform::Point PRIZES{568, 226};
constexpr double PRIZES_SCALE = 1.12;
constexpr platform::Point BUTTON{408, 376};
constexpr double RUN_HEIGHT = 148;
constexpr MiniDeckDisplay::Arrows DECK_ARROWS{357, 731};  // between the cards that are offered

// In place of the run, as long as there is none.
constexpr platform::Point REWARD_TITLE{568, 82};
constexpr platform::Point REWARD_COUNT{568, 114};
constexpr platform::Point PRESENT{568, 256};

constexpr double BEFORE_ENTRY = 0.2;  // seconds
constexpr double FADING = 0.5;
constexpr double BEFORE_NEXT_EVENT = 3;

}  // namespace

DraftMainScreenV2::DraftMainScreenV2()
    : MenuScreen({.ground = "background/qm_draft_bg.jpg", .back = "draftModeBack"}) {}

void DraftMainScreenV2::init() {
    MenuScreen::init();
    for (const char* sheet : {"ui-draft", "ui-draftLive", "ui-factionTiles"}) preloadSheet(sheet);
    addLoadStep(STATUS);
    listen(DraftEvent::UPDATE, &DraftMainScreenV2::refresh);
    listen(RealtimeEvent::QUEUE_UPDATE, &DraftMainScreenV2::refreshButton);
    listen(TOURNAMENT_UPDATE, &DraftMainScreenV2::showReward);
}

void DraftMainScreenV2::onContent() {
    for (const std::string& picture : packs_->pictures(cmsVersion())) preloadIfThere(picture);
    if (loader_->isLoaded()) return completeLoadStep(STATUS);
    loader_->load(cmsVersion(), completeOrAbandon(STATUS));
}

void DraftMainScreenV2::compose() {
    MenuScreen::compose();
    main_ = addGroup();
    main_->addPart<PointsDisplay>(PointsDisplay::USUAL_PLACE.x, PointsDisplay::USUAL_PLACE.y)
        ->setup();
    if (server_->isTournamentEvents) addTime();
    reward_ = main_->addGroup();
    showReward();
    addRuns();
    prizes_ = main_->addPart<DraftPrizes>(PRIZES.x, PRIZES.y);
    prizes_->setScale(PRIZES_SCALE);
    button_ = main_->addButton("draftMainButton_live", {}, BUTTON.x, BUTTON.y,
                               {.size = 40, .sound = ClickSounds::NONE}, [this] { tapButton(); });
    deck_ = drawer_->injector().instantiate<MiniDeckDisplay>(cmsVersion(), DECK_ARROWS);
    const auto help = drawer_->injector().instantiate<HelperBox>();
    picks_ = addPart<DraftViewManager>(0, 0, cmsVersion(), deck_, help);
    picks_->setPicksModeDisplay = [this](bool show) { showPicks(show); };
    picks_->setVisible(false);
    addDocked(Dock::BOTTOM_LEFT)->add(deck_);
    add(help);
    if (draft_->isUnderWay()) picks_->begin();
    refresh();
    if (!hasReward() || groups_->freeEntryCount() > 0) {
        after(BEFORE_ENTRY, [this] {
            if (isIdle()) openEntry();
        });
    }
}

// ---- The event ----

void DraftMainScreenV2::addTime() {
    time_ = main_->addPart<Countdown>(TIME.x, TIME.y, TextStyle{.size = 24}, [this](double) {
        const std::int64_t left = events_->getTimeRemaining();
        if (left < 0 || events_->getTimeUntilStart() > 0) {
            return localeText("tournament.eventEndsTimer.eventOver");
        }
        return localeText("tournament.eventEndsTimer", {times_->getTimerDisplay(left)});
    });
    const auto begin = [this](const auto& again) -> void {
        time_->start(double(std::max<std::int64_t>(0, events_->getTimeRemaining())), [this, again] {
            // The server may tell of another one.
            after(BEFORE_NEXT_EVENT, [again] { again(again); });
        });
    };
    begin(begin);
}

bool DraftMainScreenV2::hasReward() const {
    return !events_->getCastleReward().empty() || !events_->getCardReward().empty() ||
           !events_->getPackReward().empty();
}

void DraftMainScreenV2::showReward() {
    if (!reward_) return;
    const std::string promised = events_->getCastleReward() + "|" + events_->getCardReward() + "|" +
                                 events_->getPackReward();
    if (promised_ == promised) return checkReward();
    promised_ = promised;
    if (card_) card_->removeFromParent();
    card_.release();
    pack_ = nullptr;
    reward_->removeChildren(true);
    rewardTitle_ = reward_->addLabel({}, REWARD_TITLE.x, REWARD_TITLE.y, {.size = 30});
    rewardCount_ = reward_->addLabel({}, REWARD_COUNT.x, REWARD_COUNT.y, {.size = 24});
    if (hasReward()) addPresent();
    checkReward();
}

void DraftMainScreenV2::addPresent() {
    constexpr double PACK_SCALE = 0.5;
    constexpr double CARD_SCALE = 0.5;
    constexpr double CASTLE_SCALE = 1.35;
    if (const std::string pack = events_->getPackReward(); !pack.empty()) {
        pack_ = packs_->buildFromName(pack, 1, false, cmsVersion(), PACK_SCALE);
        centre(reward_->add(pack_, PRESENT.x, PRESENT.y));
        return pack_->setTouchable(false);
    }
    const std::string castle = events_->getCastleReward();
    const std::string card = events_->getCardReward();
    const double apart = castle.empty() || card.empty() ? 0 : 110;  // from the middle
    if (!castle.empty()) {
        const auto figure = reward_->addPart<CastleFigure>(PRESENT.x - apart, PRESENT.y);
        figure->setScale(CASTLE_SCALE);
        figure->showCastle(castle);
        reward_->addLabel(texts_->getAndParse("_castle." + castle, cmsVersion()), PRESENT.x - apart,
                          PRESENT.y + 88, {.size = 22});
    }
    if (card.empty()) return;
    card_ = HeldCard(cards_->request(card, nullptr, {.baseCard = true}, cmsVersion()));
    card_->setContainerScale(CARD_SCALE);
    reward_->add(card_.get(), PRESENT.x + apart, PRESENT.y);
}

void DraftMainScreenV2::checkReward() {
    reward_->setVisible(hasReward() && groups_->live().empty());
    if (!hasReward()) return;
    const std::int32_t needed = events_->getGamesNeededForReward();
    const bool isWon = draft_->gamesWonThisEvent >= needed;
    const bool isScore = events_->getGameCounterType() == "score";
    rewardTitle_->setText(isWon
                              ? localeText("tournament.alreadyGotReward")
                              : localeText(isScore ? "tournament.scoreReward" : "tournament.reward",
                                           {std::to_string(needed)}));
    rewardCount_->setText(
        localeText("tournament.rewardGames",
                   {std::to_string(draft_->gamesWonThisEvent), std::to_string(needed)}));
    rewardCount_->setVisible(!isScore);
    if (pack_ && isWon) pack_->setEnabled(false);
}

// ---- The run ----

void DraftMainScreenV2::addRuns() {
    runs_ = main_->addList<DraftGroup>(
        RUNS.x, RUNS.y, 1136, RUN_HEIGHT, {.centerH = true},
        {.key = [](const DraftGroup& group) { return std::to_string(group.id); },
         .draw = [this](const DraftGroup& group) { return drawRun_->build(group); },
         .update =
             [this](platform::DisplayObject& row, const DraftGroup& group) {
                 drawRun_->update(static_cast<DraftGroupSprite&>(row), group);
             }});
    runs_.onSelect([this](const DraftGroup& group) {
        if (!group.isGroupComplete()) return;
        sound_->playSound(SoundKey::UI_BUTTON);
        redeem_->execute(group.id);
    });
}

void DraftMainScreenV2::refresh() {
    if (!button_) return;
    const auto live = groups_->live();
    runs_.setRows(live);
    checkReward();
    // Whoever comes too late for the first match has their entry back instead.
    const bool isPlayed =
        !live.empty() && !(live.front().isGroupComplete() && live.front().gameResults.empty());
    prizes_->setVisible(isPlayed);
    if (isPlayed) {
        prizes_->show(live.front().tournamentMode, cmsVersion(), live.front().getWinCount());
    }
    if (!isPicking_) {
        deck_->setData(live.empty() ? std::vector<UserCard>() : live.front().liveDeckList);
    }
    refreshButton();
}

bool DraftMainScreenV2::isIdle() const { return !draft_->isUnderWay() && groups_->live().empty(); }

bool DraftMainScreenV2::isSearching() const {
    return !server_->waitForQueue && queue_->isInSealedQueue();
}

void DraftMainScreenV2::refreshButton() {
    if (!button_) return;
    endDots();
    if (isSearching()) {
        return sayWithDots(localeText("matchmaking.searching"),
                           [this](const std::string& text) { button_->setText(text); });
    }
    const auto live = groups_->live();
    const bool isOver = !live.empty() && live.front().isGroupComplete();
    button_->setText(localeText(isOver ? "sealedDeck.redeem" : "draft.start"));
}

void DraftMainScreenV2::tapButton() {
    if (isSearching()) {
        sound_->playSound(SoundKey::BACK);
        return matches_->cancelRealtimeQueue();
    }
    const auto live = groups_->live();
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
    matches_->startTournamentMatch();
}

void DraftMainScreenV2::openEntry() {
    // The line may have broken before they heard that they are in.
    if (draft_->isUnderWay()) return picks_->begin();
    windows_->showWindow<DraftPaymentView>();
}

// ---- Building a deck ----

void DraftMainScreenV2::showPicks(bool show) {
    if (std::exchange(isPicking_, show) == show) return;
    const auto fade = [this](const std::shared_ptr<platform::DisplayObject>& layer, bool isShown) {
        layer->setVisible(true);
        layer->setAlpha(isShown ? 0 : 1);
        tweener_->to(layer, FADING, {{platform::ALPHA, isShown ? 1.0 : 0.0}},
                     {.onComplete = life().guard(
                          [this, layer] { layer->setVisible((layer == picks_) == isPicking_); })});
    };
    fade(picks_, show);
    fade(main_, !show);
    if (!show) refresh();
}

}  // namespace quill
