/*
 * Decides how the cards of the hand look and flies them to their places in the fan. begin() picks
 * a start and a way of moving from the card's origin, move() starts the tween toward a place, and
 * arrive() resets the state and calls onArrived. What must last between these calls lies in
 * HandMemory, which the looks read too. A card from the deck flies in three legs, where the end of
 * one starts the next.
 */
#include "client/views/hand/HandMotion.h"

#include <algorithm>
#include <cmath>

#include "client/core/controls/LessonLocks.h"
#include "client/core/controls/SpellInterfaceModel.h"
#include "client/framework/display/UIScaling.h"
#include "client/views/cards/DrawCard.h"
#include "client/views/hand/CardOrigins.h"
#include "platform/display/Scale.h"
#include "platform/tween/Clock.h"
#include "platform/tween/Tweener.h"
#include "rules/play/orders/GameActionAuthorizer.h"
#include "rules/play/show/DrawSound.h"

namespace quill {

INJECTABLE(HandLooks)
INJECTABLE(HandMemory)
INJECTABLE(HandMotion)

namespace {

using platform::Ease;

// Seconds.
constexpr double GLIDE = 0.6;
constexpr double SNAP = 0.1;
constexpr double LEG = 0.45;  // to the player's eyes, and on to the hand
constexpr double SEEN = 0.8;
constexpr double WHOLE_FLIGHT = 2;

constexpr const char* BALANCE_CARD = "player_2_balance_card";

}  // namespace

// Up to four cards stand 160 apart; more share 640 between them. With five, the spread is 128 and
// card 0 gets x = 128 * (0 - 2) = -256, y of about 43 and a slight turn to the left, while the
// middle card gets x = 0, y = 35 and no turn. |x| stays below 320, far less than the radius of
// about 4083, so the root and the arcsine are always defined for a card within the fan.
CardPlace handSlot(int card, int cards) {
    constexpr double SPREAD = 160;  // between two cards, as long as all have room
    constexpr int MOST_SPREAD = 4;
    constexpr double TOP = 50;
    // The cards stand on an arc of this width and height.
    constexpr double WIDTH = 350, HEIGHT = 15;
    constexpr double RADIUS = WIDTH * WIDTH / (2 * HEIGHT);
    const double spread = cards <= MOST_SPREAD ? SPREAD : SPREAD * MOST_SPREAD / cards;
    const double x = spread * (card - (cards - 1) / 2.0);
    return {.x = x,
            .y = TOP - HEIGHT + RADIUS - std::sqrt(RADIUS * RADIUS - x * x),
            .rotation = std::asin(x / RADIUS)};
}

bool HandLooks::isPlayable(const HandCard& card) const { return authorizer_->canUseSpell(card); }

// A card on its way, or one offered for discarding, escapes the lock on the whole hand but isn't
// marked playable either. A lesson that forbids this very card locks it in any case.
void HandLooks::refresh(CardSprite& card, bool isChoosing) const {
    // To move, or to be chosen.
    const bool isFree = memory_->of(card).place || isChoosing;
    const bool isLocked = !isFree && lesson_->isLockHudIncludingCards();
    card.setLocked(isLocked || lesson_->forbidsCard(card.playerSpell));
    // It flies over the board, where the player may already act.
    if (memory_->of(card).isArriving) card.setTouchable(false);
    card.setPlayable(!isFree && !isLocked && card.playerSpell != playing_->playingSpell() &&
                     isPlayable(card.playerSpell));
    draw_->update(card, card.spellName, card.playerSpell, {.fromHud = true});
}

// The card must already have its parent and its playerSpell, as both are used here.
void HandMotion::begin(CardSprite& card) {
    HandState& state = memory_->begin(card);
    const auto given = origins_->get(card.playerSpell);
    // An origin serves once; otherwise the card would start from this old spot the next time it
    // comes into the hand.
    origins_->forget(card.playerSpell);
    const bool isBalance = card.playerSpell->name == BALANCE_CARD;
    if (!given && !isBalance) {
        // With no known origin there is nothing to fly from, so move() will put the card straight
        // into its place.
        state.move = HandState::AT_ONCE;
        return;
    }
    const CardScreenPosition source = isBalance ? deck_->get() : *given;
    state.isArriving = true;
    // The balance card starts at the deck too, but takes the plain glide instead of the three
    // legs.
    const bool isFromDeck = source.type == CardScreenPosition::DECK && !isBalance;
    state.move = isFromDeck ? HandState::FROM_DECK : HandState::FROM_BOARD;
    drawSound_->play();
    const auto place = card.parent()->stageToLocal(source.screenPt);
    // Smaller y is higher: the card starts at least half its height above the container's origin,
    // even if its source lies lower.
    card.moveTo(place.x, std::min(place.y, -card.height() / 2));
    // Matches the height on the screen: for a source 100 high, a card 200 high and a screen scale
    // of 0.5, the scale is 100 / (200 * 0.5) = 1.
    if (source.height > 0) card.setScale(source.height / (card.height() * scaling_->scaleY()));
}

// May be called again with the same place at no cost, as a running flight is left alone. A new
// place stops the tween and starts one that fits the current leg.
double HandMotion::move(const Card& card, const CardPlace& place) {
    HandState& state = memory_->of(*card);
    if (state.move == HandState::AT_ONCE) {
        memory_->stop(*card);
        card->setPlace(place);
        arrive(*card);
        return 0;
    }
    if (card->place() == place) {
        memory_->stop(*card);
        return 0;
    }
    if (state.place == place) return 0;  // it is on its way
    memory_->stop(*card);
    // Must follow stop(), which clears the place, and precede the tweens, as glide() reads its
    // target from here.
    state.place = place;
    switch (state.move) {
        case HandState::SNAP:
            return glide(card, SNAP, Ease::QUAD_OUT);
        case HandState::FROM_DECK:
            return flyFromDeck(card);
        case HandState::FROM_DECK_SEEN:
            // When the place changes during this leg, the card is shown only for the time that is
            // left.
            beSeen(card);
            return 0;
        case HandState::FROM_DECK_HOME:
            return glide(card, LEG, Ease::SINE_IN);
        case HandState::DISCARDED:
            return 0;
        default:
            return glide(card, GLIDE, Ease::CIRCULAR_OUT);
    }
}

double HandMotion::glide(const Card& card, double seconds, Ease ease) {
    const CardPlace& place = *memory_->of(*card).place;
    tweener_->to(
        card, seconds,
        {{platform::X, place.x},
         {platform::Y, place.y},
         {platform::ROTATION, place.rotation},
         {platform::SCALE, place.scale},
         {platform::ALPHA, place.alpha}},
        {.ease = ease, .onComplete = life_.guard([this, &card = *card] { arrive(card); })});
    return seconds;
}

double HandMotion::flyFromDeck(const Card& card) {
    constexpr double ASIDE = 250, TURN = -0.15, NEAR = 1.3;
    const auto deck = card->parent()->stageToLocal(deck_->get().screenPt);
    card->setRotation(TURN);
    tweener_->to(card, LEG,
                 {{platform::X, deck.x + ASIDE},
                  {platform::Y, deck.y},
                  {platform::ROTATION, 0},
                  {platform::SCALE, NEAR},
                  {platform::ALPHA, 1}},
                 {.ease = Ease::SINE_OUT, .onComplete = life_.guard([this, &card = *card] {
                      memory_->of(card).move = HandState::FROM_DECK_SEEN;
                      memory_->of(card).seenSince = clock_->seconds();
                      beSeen(std::static_pointer_cast<CardSprite>(card.shared_from_this()));
                  })});
    // The legs take 0.45 + 0.8 + 0.45 = 1.7 seconds if the place doesn't change midway, so this
    // leaves some time over.
    return WHOLE_FLIGHT;
}

void HandMotion::beSeen(const Card& card) {
    constexpr double DRIFT = 2, SHORTEST = 0.01;
    // Counted from seenSince, not from this call: after 0.5 seconds of looking, 0.3 are left. Once
    // the time is up, the tiny minimum still lets a tween complete and start the way home.
    const double left = SEEN - (clock_->seconds() - memory_->of(*card).seenSince);
    tweener_->to(card, std::max(left, SHORTEST), {{platform::X, card->x() + DRIFT}},
                 {.onComplete = life_.guard([this, &card = *card] {
                     memory_->of(card).move = HandState::FROM_DECK_HOME;
                     glide(std::static_pointer_cast<CardSprite>(card.shared_from_this()), LEG,
                           Ease::SINE_IN);
                 })});
}

void HandMotion::arrive(CardSprite& card) {
    // Resets the state before the callback, so onArrived finds a card that is no longer arriving
    // and has no place to go to.
    memory_->begin(card);
    onArrived(card);
}

}  // namespace quill
