#include "client/views/match/HudUpperCenterV2.h"

#include <algorithm>

#include "client/controller/ViewController.h"
#include "client/core/board/FlipPlayerPositionStrategy.h"
#include "client/core/controls/HudCardEvent.h"
#include "client/core/match/SpellCounts.h"
#include "client/core/ranks/UserRankModel.h"
#include "client/core/replays/Replays.h"
#include "client/core/servers/ServerConfigData.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/views/hand/SlideCardNextToTarget.h"
#include "client/views/ranks/DrawRankBadge.h"
#include "client/views/sides/DeckPlaces.h"
#include "platform/display/Scale.h"
#include "rules/play/show/DrawSound.h"
#include "rules/state/actions/ActionEvent.h"
#include "rules/state/actions/SpellAction.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/IsTutorialStrategy.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/SpellEvent.h"
#include "rules/state/pieces/CombatObjectEvent.h"

namespace quill {

INJECTABLE(HudCardBacks)
INJECTABLE(HudUpperCenterV2)
INJECTABLE(MatchStandings)

namespace {

constexpr double STEP = 23;
constexpr double HEIGHT = 24;
constexpr double COMING = 0.6;  // seconds
constexpr double LIFTING = 0.35;
constexpr double LOWERING = 0.1;

constexpr double ABOVE_SCREEN = 18;  // of the banner
constexpr double NAME_END = 218;     // from the middle
constexpr double NAME_WIDTH = 170;
constexpr double NAME_SIZE = 30;
constexpr double BADGE = 295;
constexpr double BADGE_Y = 24;
constexpr double CARDS_END = 225;

}  // namespace

void HudCardBacks::postConstruct() {
    listen(MatchEvent::MATCH_UPDATED, &HudCardBacks::update);
    listen(MatchEvent::RESET, &HudCardBacks::update);
    listen(SpellEvent::LIST_UPDATED, &HudCardBacks::update);
    listen(FAST_COPY_MATCH_UPDATE, &HudCardBacks::update);
    listen(SpellEvent::DISCARDED, &HudCardBacks::update);
    listen(HudCardEvent::DRAW_FULL_HAND, &HudCardBacks::update);
    listen(HudCardEvent::SHOW_CARD_INSPECT, &HudCardBacks::lift);
    listen(HudCardEvent::SHOW_CARD_DISMISS, &HudCardBacks::lower);
    update();
}

void HudCardBacks::update() {
    if (!match_->current()) return;
    const int old = count();
    const int now = hands_->get(match_->getCurrentOpponent(player_->id()));
    const auto deck = deckOnScreen<HudCenterRightV2>(*viewControl_);
    setCount(now, old > 0 && deck ? &deck->screenPt : nullptr);
    if (old > 0 && now > old) drawSound_->play();
}

platform::Point HudCardBacks::home(int index) const {
    return {STEP * (index - count() + 0.5), HEIGHT / 2};
}

void HudCardBacks::moveHome(int index, double seconds, platform::Ease ease) {
    const auto& card = cards_[index];
    const auto place = home(index);
    tweener_->stop(*card);
    tweener_->to(card, seconds,
                 {{platform::X, place.x},
                  {platform::Y, place.y},
                  {platform::SCALE_X, scale_.x},
                  {platform::SCALE_Y, scale_.y}},
                 {.ease = ease});
}

void HudCardBacks::setCount(int count, const platform::Point* source) {
    count = std::max(count, 0);
    if (count == this->count()) return;
    for (; this->count() > count; cards_.pop_back()) cards_.back()->removeFromParent(true);
    const int old = this->count();
    while (this->count() < count) {
        cards_.push_back(centre(addImage(key_)));
        scale_ = {cards_.back()->scaleX(), cards_.back()->scaleY()};
    }
    for (int i = 0; i < count; ++i) {
        const auto place = i < old || !source ? home(i) : stageToLocal(*source);
        if (i >= old) cards_[i]->moveTo(place.x, place.y);
        moveHome(i, COMING, platform::Ease::CIRCULAR_OUT);
    }
    lifted_.reset();
}

void HudCardBacks::lift(std::int32_t index) {
    sound_->playSound(SoundKey::CARD_HOLD);
    if (index < 0 || index >= count()) return;
    for (int i = 0; i < count(); ++i) lower(i);
    const auto& card = cards_[index];
    tweener_->stop(*card);
    tweener_->to(card, LIFTING,
                 {{platform::SCALE_X, scale_.x * 1.5},
                  {platform::SCALE_Y, scale_.y * 1.3},
                  {platform::Y, home(index).y + 7}});
    setIndex(*card, count() - 1);
    lifted_ = card;
}

void HudCardBacks::lower(std::int32_t index) {
    if (index >= 0 && index < count() && cards_[index] == lifted_.lock()) {
        moveHome(index, LOWERING, platform::Ease::QUAD_OUT);
    }
}

platform::Rectangle HudCardBacks::played() const {
    if (const auto card = lifted_.lock()) return card->boundsIn(nullptr);
    const auto place = localToStage({-STEP * count(), HEIGHT});
    return {place.x, place.y, STEP, HEIGHT};
}

MatchStandings::Standing MatchStandings::own() const {
    const wire::ReplayPlayer& replayed = replay_->replay.player1;
    if (match_->current()->isReplay) return {replayed.name, replayed.rank, replayed.score};
    if (serverConfig_->isDeckRanks) {
        return {player_->getName(), match_->matchData()->getDeckRank(player_->id())};
    }
    return {player_->getName(), rank_->getRank(), rank_->getPoints()};
}

MatchStandings::Standing MatchStandings::opponent() const {
    const Match& match = *match_->current();
    const wire::ReplayPlayer& replayed = replay_->replay.player2;
    if (match.isReplay) return {replayed.name, replayed.rank, replayed.score};
    if (serverConfig_->isDeckRanks) {
        return {opponentName(),
                match_->matchData()->getDeckRank(match_->getCurrentOpponent(player_->id()))};
    }
    if (match.isSinglePlayer && !match.isFromMatchmaking) return {opponentName(), NO_RANK, NO_RANK};
    return {opponentName(), match.oppRank, match.oppScore};
}

std::string MatchStandings::opponentName() const {
    const Match& match = *match_->current();
    if (!match.isSinglePlayer || match.isFromMatchmaking) return match.oppName();
    const std::string deck = localeText("team." + match.aiDeckId);
    if (!deck.empty()) return deck;
    const std::string scenario =
        match.scenario.empty() ? "" : content_->text("_scenario.enemyName." + match.scenario);
    return scenario.empty() ? localeText("common.computerOpponent") : scenario;
}

bool MatchStandings::hasBadge(std::int32_t rank) const {
    const bool isDeckWithoutRank = rank == NO_RANK && serverConfig_->isDeckRanks;
    return (rank > 0 || isDeckWithoutRank) && !serverConfig_->hideHudRanks &&
           !match_->current()->isSealed && !tutorial_->isAnyTutorialMatch();
}

void HudUpperCenterV2::init() {
    dock(Dock::UPPER_CENTER);
    preloadSheet("ui-hud");
    listen(MatchEvent::MATCH_UPDATED, &HudUpperCenterV2::update);
    listen(MatchEvent::RESET, &HudUpperCenterV2::update);
    listen(FAST_COPY_MATCH_UPDATE, &HudUpperCenterV2::update);
    listen(SERVER_CONFIG_UPDATED, &HudUpperCenterV2::update);
    listen(ActionEvent::SHOW_CARD, &HudUpperCenterV2::onShowCard);
}

void HudUpperCenterV2::compose() {
    if (!match_->current()) return;
    const bool isFlipped = flip_->doFlip();
    banner_ = addGroup();
    const auto ground = banner_->addImage(isFlipped ? "hudTopBanner_flipped" : "hudTopBanner");
    ground->moveTo(-ground->width() / 2, -ABOVE_SCREEN);
    left_ = {banner_->addText(
                 {}, -NAME_END, 0,
                 {.size = NAME_SIZE, .align = platform::TextAlign::LEFT, .widest = NAME_WIDTH}),
             banner_->addGroup(-BADGE, BADGE_Y)};
    right_ = {banner_->addText({}, 0, 0,
                               {.size = NAME_SIZE,
                                .align = platform::TextAlign::RIGHT,
                                .width = NAME_END,
                                .widest = NAME_WIDTH}),
              banner_->addGroup(BADGE, BADGE_Y)};
    cards_ = banner_->addPart<HudCardBacks>(CARDS_END, 35,
                                            isFlipped ? "hudTinyCardBlue" : "hudTinyCardRed");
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
    updateSide(left_, standings_->own());
    updateSide(right_, standings_->opponent());
}

void HudUpperCenterV2::updateSide(Side& side, const MatchStandings::Standing& standing) {
    const auto& [name, rank, points] = standing;
    side.name->setText(name);
    side.name->setY((NAME_SIZE - side.name->shownSize()) / 2);  // a long one is smaller
    side.badge->setVisible(standings_->hasBadge(rank));
    if (!side.badge->visible() || side.rank == rank) return;
    side.rank = rank;
    side.badge->removeChildren(true);
    side.badge->add(rank == MatchStandings::NO_RANK
                        ? drawBadge_->createPlacementBadge(rank, points)
                        : drawBadge_->create(rank, points, match_->currentVersion(), true));
}

void HudUpperCenterV2::onShowCard(const Action& action) {
    const auto cast = std::dynamic_pointer_cast<SpellAction>(action);
    if (!cards_ || !cast) return;
    playedCard_->execute(cast, cards_->played());
    if (!cast->isSubAction) cards_->removeOne();
}

}  // namespace quill
