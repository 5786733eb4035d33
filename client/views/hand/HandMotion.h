#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <unordered_map>

#include "base/Inject.h"
#include "client/views/cards/CardSprite.h"
#include "platform/events/Lifetime.h"

namespace platform {
class Clock;
}

namespace quill {

class CardOrigins;
class DrawCard;
class DrawSound;
class GameActionAuthorizer;
class GetPlayerDeckScreenSource;
class LessonLocks;
class SpellInterfaceModel;
class UIScaling;

/// How large cards are in the hand.
inline constexpr double HAND_CARD_SCALE = 0.668;

/// The place of a card in a fan of so many, from left to right, seen from the fan's middle.
CardPlace handSlot(int card, int cards);

/// What the hand remembers of one of its cards.
struct HandState {
    /// How the card gets to its place.
    enum Move {
        GLIDE,
        SNAP,       // it was let go
        FROM_DECK,  // it passes before the player's eyes, in three legs
        FROM_DECK_SEEN,
        FROM_DECK_HOME,
        FROM_BOARD,
        AT_ONCE,
        DISCARDED,  // it fades away
    };
    Move move = GLIDE;
    double seenSince = 0;            // seconds since the start; 0: it isn't being looked at
    std::optional<CardPlace> place;  // where it is going
    bool isHeld = false;             // by the player, so the hand leaves it alone
    bool isArriving = false;         // and can't be touched yet
};

/// What the hand of a match and those who take cards out of it know of them together.
class HandMemory {
public:
    /// The card is new in the hand, or lies in its place.
    HandState& begin(const CardSprite& card) { return states_[&card] = {}; }
    HandState& of(const CardSprite& card) { return states_[&card]; }
    /// The card stays where it is, and isn't on its way any more.
    void stop(CardSprite& card) {
        card.killTweens();
        of(card).place.reset();
    }

private:
    std::unordered_map<const CardSprite*, HandState> states_;
};

/// How the cards of the hand look: whether they can be played, and what they cost now.
class HandLooks {
public:
    void refresh(CardSprite& card, bool isChoosing) const;
    bool isPlayable(const HandCard& card) const;

private:
    Inject<DrawCard> draw_;
    Inject<GameActionAuthorizer> authorizer_;
    Inject<HandMemory> memory_;
    Inject<LessonLocks> lesson_;
    Inject<SpellInterfaceModel> playing_;
};

/// Leads the cards of a hand to their places.
class HandMotion {
public:
    using Card = std::shared_ptr<CardSprite>;

    /// A new card begins where it comes from.
    void begin(CardSprite& card);
    /// Gives the seconds until the card is in its place.
    double move(const Card& card, const CardPlace& place);
    /// Called for each card that has come there.
    std::function<void(CardSprite&)> onArrived;

private:
    double glide(const Card& card, double seconds, platform::Ease ease);
    double flyFromDeck(const Card& card);
    void beSeen(const Card& card);
    void arrive(CardSprite& card);

    Inject<CardOrigins> origins_;
    Inject<DrawSound> drawSound_;
    Inject<GetPlayerDeckScreenSource> deck_;
    Inject<HandMemory> memory_;
    Inject<UIScaling> scaling_;
    Inject<platform::Clock> clock_;
    Inject<platform::Tweener> tweener_;
    platform::Lifetime life_;
};

}  // namespace quill
