#include "client/views/match/HudUpperCenterV2.h"

#include "client/controller/ViewController.h"
#include "client/core/board/FlipPlayerPositionStrategy.h"
#include "client/core/content/LocalizedCMSText.h"
#include "client/core/controls/HudCardEvent.h"
#include "client/core/match/SpellsInHandCountStrategy.h"
#include "client/core/ranks/UserRankModel.h"
#include "client/core/replays/Replay.h"
#include "client/core/servers/ServerConfigData.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/views/hand/SlideCardNextToTarget.h"
#include "client/views/match/HudCardBacks.h"
#include "client/views/ranks/DrawRankBadge.h"
#include "client/views/sides/DeckPlaces.h"
#include "platform/display/Scale.h"
#include "rules/play/show/DrawSound.h"
#include "rules/state/actions/ActionEvent.h"
#include "rules/state/actions/SpellAction.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/IsTutorialStrategy.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/SpellEvent.h"
#include "rules/state/pieces/CombatObjectEvent.h"

namespace quill {

INJECTABLE(HudUpperCenterV2)

namespace {

constexpr double ABOVE_SCREEN = 18;  // of the banner
constexpr double NAME_END = 218;     // from the middle
constexpr double NAME_WIDTH = 170;
constexpr double NAME_SIZE = 30;
constexpr double BADGE = 295;
constexpr double BADGE_Y = 24;
constexpr double CARDS_END = 225;
constexpr std::int32_t NO_RANK = -1;

}  // namespace

void HudUpperCenterV2::init() {
    dock(Dock::UPPER_CENTER);
    preloadSheet("ui-hud");
    listen(MatchEvent::MATCH_UPDATED, &HudUpperCenterV2::update);
    listen(MatchEvent::RESET, &HudUpperCenterV2::update);
    listen(SpellEvent::LIST_UPDATED, &HudUpperCenterV2::update);
    listen(FAST_COPY_MATCH_UPDATE, &HudUpperCenterV2::update);
    listen(SpellEvent::DISCARDED, &HudUpperCenterV2::update);
    listen(SERVER_CONFIG_UPDATED, &HudUpperCenterV2::update);
    listen(HudCardEvent::DRAW_FULL_HAND, &HudUpperCenterV2::update);
    listen(HudCardEvent::SHOW_CARD_INSPECT, &HudUpperCenterV2::onInspect);
    listen(HudCardEvent::SHOW_CARD_DISMISS, &HudUpperCenterV2::onDismiss);
    listen(ActionEvent::SHOW_CARD, &HudUpperCenterV2::onShowCard);
}

void HudUpperCenterV2::compose() {
    if (!match_->current()) return;
    const bool isFlipped = flip_->doFlip();
    banner_ = addGroup();
    const auto ground = banner_->addImage(isFlipped ? "hudTopBanner_flipped" : "hudTopBanner");
    ground->moveTo(-ground->width() / 2, -ABOVE_SCREEN);
    leftName_ = banner_->addText(
        {}, -NAME_END, 0,
        {.size = NAME_SIZE, .align = platform::TextAlign::LEFT, .widest = NAME_WIDTH});
    rightName_ = banner_->addText({}, 0, 0,
                                  {.size = NAME_SIZE,
                                   .align = platform::TextAlign::RIGHT,
                                   .width = NAME_END,
                                   .widest = NAME_WIDTH});
    leftBadge_.holder = banner_->addGroup(-BADGE, BADGE_Y);
    rightBadge_.holder = banner_->addGroup(BADGE, BADGE_Y);
    cards_ = banner_->add(injector_->instantiate<HudCardBacks>(), CARDS_END, 35);
    cards_->setPicture(isFlipped ? "hudTinyCardBlue" : "hudTinyCardRed");
    for (const auto& child : children()) child->setTouchable(false);
    if (match_->waitingForPicks() && !tutorial_->isAnyTutorialMatch()) {
        events().listen(platform::DisplayEvent::ADDED_TO_STAGE, life(), this,
                        &HudUpperCenterV2::introduce);
    }
    update();
}

/// While the cards are still on their way, the banner tells in the middle who meets here.
void HudUpperCenterV2::introduce() {
    constexpr double LARGE = 1.5;
    constexpr double BELOW_CASTLES = 0.56;  // of the screen's height
    constexpr double READING = 0.75;        // seconds
    constexpr double RISING = 0.3;
    if (isIntroduced_) return;
    isIntroduced_ = true;
    banner_->setScale(LARGE);
    banner_->setY(BELOW_CASTLES * screen().height);
    tweener_->to(banner_, RISING, {{platform::SCALE, 1}, {platform::Y, 0}},
                 {.ease = platform::Ease::SINE_OUT, .delay = READING});
}

void HudUpperCenterV2::update() {
    if (!cards_ || !match_->current()) return;
    const bool isReplay = match_->current()->isReplay;
    const Replay& replay = replay_->replay;
    leftName_->setText(isReplay ? replay.player1.name : player_->getName());
    rightName_->setText(isReplay ? replay.player2.name : opponentName());
    updateBadge(leftBadge_,
                isReplay ? Standing{replay.player1.rank, replay.player1.score} : ownStanding());
    updateBadge(rightBadge_, isReplay ? Standing{replay.player2.rank, replay.player2.score}
                                      : opponentStanding());
    updateCards();
}

HudUpperCenterV2::Standing HudUpperCenterV2::ownStanding() const {
    if (serverConfig_->isDeckRanks) return {match_->matchData()->getDeckRank(player_->id())};
    return {rank_->getRank(), rank_->getPoints()};
}

HudUpperCenterV2::Standing HudUpperCenterV2::opponentStanding() const {
    const Match& match = *match_->current();
    if (serverConfig_->isDeckRanks) {
        return {match_->matchData()->getDeckRank(match_->getCurrentOpponent(player_->id()))};
    }
    if (match.isSinglePlayer && !match.isFromMatchmaking) return {NO_RANK, NO_RANK};
    return {match.oppRank, match.oppScore};
}

void HudUpperCenterV2::updateBadge(Badge& badge, const Standing& standing) {
    const bool isDeckWithoutRank = standing.rank == NO_RANK && serverConfig_->isDeckRanks;
    badge.holder->setVisible((standing.rank > 0 || isDeckWithoutRank) &&
                             !serverConfig_->hideHudRanks && !match_->current()->isSealed &&
                             !tutorial_->isAnyTutorialMatch());
    if (!badge.holder->visible() || badge.rank == standing.rank) return;
    badge.rank = standing.rank;
    badge.holder->removeChildren(true);
    badge.holder->add(isDeckWithoutRank ? drawBadge_->createPlacementBadge(NO_RANK, NO_RANK)
                                        : drawBadge_->create(standing.rank, standing.points,
                                                             match_->currentVersion(), true));
}

std::string HudUpperCenterV2::opponentName() const {
    const Match& match = *match_->current();
    if (!match.isSinglePlayer || match.isFromMatchmaking) return match.oppName();
    const std::string deck = localeText("team." + match.aiDeckId);
    if (!deck.empty()) return deck;
    const std::string scenario =
        match.scenario.empty() ? ""
                               : contentTexts_->getAndParse("_scenario.enemyName." + match.scenario,
                                                            match_->currentVersion());
    return scenario.empty() ? localeText("common.computerOpponent") : scenario;
}

void HudUpperCenterV2::updateCards() {
    const int old = cards_->count();
    const int count = hands_->get(match_->getCurrentOpponent(player_->id()));
    const auto deck = deckOnScreen<HudCenterRightV2>(*viewControl_);
    cards_->setCount(count, old > 0 && deck ? &deck->screenPt : nullptr);
    if (old > 0 && count > old) drawSound_->play();
}

void HudUpperCenterV2::onInspect(std::int32_t place) {
    if (!cards_) return;
    sound_->playSound(SoundKey::CARD_HOLD);
    cards_->lift(place);
}

void HudUpperCenterV2::onDismiss(std::int32_t place) {
    if (cards_) cards_->lower(place);
}

void HudUpperCenterV2::onShowCard(const Action& action) {
    const auto cast = std::dynamic_pointer_cast<SpellAction>(action);
    if (!cards_ || !cast) return;
    playedCard_->execute(cast, cards_->played());
    if (!cast->isSubAction && cards_->count() > 0) cards_->setCount(cards_->count() - 1);
}

}  // namespace quill
