#pragma once

#include <functional>
#include <memory>
#include <string_view>
#include <vector>

#include "client/views/ViewComponent.h"
#include "client/views/cards/HeldCard.h"
#include "rules/state/cards/PlayerSpell.h"

namespace quill {

class ActionQueue;
class CardOrigins;
class CardPool;
class DiscardView;
class HandLooks;
class HandMemory;
class HandMotion;
class HudCardTouchManager;
class MatchActivity;
class MatchModel;
class PlayerSpellsModel;
struct CardDiscarded;

/// The hand of the player here, a fan of cards at the lower edge of the screen. It follows the hand
/// of the match: cards fly in from the deck or the board, move up, and leave when they are played.
class CardsHudView : public ViewComponent {
public:
    ~CardsHudView() override;

    /// Shows what the player holds now.
    void update();
    /// A card ends where the next one lies on it, unless the player has taken one of them away, or
    /// a hint shows it above the other.
    void coverCards();
    /// What a hint lights up now; nothing when it has gone. It lies on top, until the player has
    /// left the hand.
    void setLit(const std::vector<std::shared_ptr<platform::DisplayObject>>& parts);
    std::shared_ptr<CardSprite> find(const HandCard& card) const;
    /// In the order in which they came.
    int positionOf(const CardSprite& card) const;
    // In that order; null without one.
    std::shared_ptr<CardSprite> findCardByName(std::string_view name) const;
    std::shared_ptr<CardSprite> findFirstCard() const;
    std::vector<std::shared_ptr<platform::DisplayObject>> playableCards() const;
    bool isAnimating() const;
    /// Whether the player looks at a card or carries one.
    bool isTouched() const;

    /// The places of a hand of so many cards, on the stage, with the container scale of its cards.
    std::vector<CardPlace> getStartingHandDisplayData(int count) const;
    /// Lets the player choose any card but the one that is being played; none when they cancel.
    void requestDiscard(const HandCard& played, std::function<void(HandCard)> chosen);
    bool isChoosing() const;
    /// The card goes, if the player was asked for one.
    void choose(const HandCard& card);
    /// Gives back what the player holds, or is about to discard; false when that is nothing.
    bool takeBack();

    void dispose() override;

protected:
    void init() override;
    void compose() override;

private:
    using Card = std::shared_ptr<CardSprite>;
    using Cards = std::vector<HandCard>;

    void listenToMatch();
    bool isReady() const;
    bool isOnTop(const Card& card) const;
    Cards handList() const;
    /// Gives the seconds until all cards are in their places.
    double layOut(const Cards& list);
    void dropOthers(const Cards& list);
    Card display(const HandCard& card);
    void takeOver(std::int32_t count);
    void completeIntro();
    void refreshAll();
    void sinkAtEnd();
    void cancelDiscard();
    void onDiscarded(const CardDiscarded& discarded);

    Inject<ActionQueue> queue_;
    Inject<CardOrigins> origins_;
    Inject<CardPool> pool_;
    Inject<HandLooks> looks_;
    Inject<HandMemory> memory_;
    Inject<MatchActivity> activity_;
    Inject<MatchModel> match_;
    Inject<PlayerSpellsModel> hands_;

    std::shared_ptr<Group> fan_;
    std::vector<HeldCard> cards_;  // in the order in which they came
    std::shared_ptr<DiscardView> discard_;
    std::shared_ptr<HandMotion> motion_;
    std::shared_ptr<HudCardTouchManager> touches_;
    std::vector<std::shared_ptr<platform::DisplayObject>> lit_;    // by a hint
    std::vector<std::shared_ptr<platform::DisplayObject>> onTop_;  // because it was lit
    bool introComplete_ = false;
    bool isSunk_ = false;
};

}  // namespace quill
