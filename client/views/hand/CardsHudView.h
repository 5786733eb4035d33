#pragma once

#include <functional>
#include <memory>
#include <string_view>
#include <vector>

#include "client/views/ViewComponent.h"
#include "client/views/cards/HeldCard.h"
#include "rules/state/cards/PlayerSpell.h"

namespace platform {
class Clock;
}

namespace quill {

class ActionQueue;
class CardOrigins;
class CardPool;
class CardView;
class DiscardView;
class DrawCard;
class DrawSound;
class GameActionAuthorizer;
class GetPlayerDeckScreenSource;
class HandMemory;
class HudCardDragController;
class HudCardTouchManager;
class HudMouseCardController;
class LessonLocks;
class MatchModel;
class PlayerSpellsModel;
class SpellInterfaceModel;
class UserControlsStrategy;
struct CardDiscarded;
struct ItemTouch;

/// The hand of the player here, a fan of cards at the lower edge of the screen. It follows the hand
/// of the match: cards fly in from the deck or the board, move up, and leave when they are played.
class CardsHudView : public ViewComponent {
public:
    ~CardsHudView() override;

    /// Shows what the player holds now.
    void update();
    // In the order in which they came; null without one.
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
    Cards handList() const;

    // What is shown.
    /// Gives the seconds until all cards are in their places.
    double layOut(const Cards& list);
    void dropOthers(const Cards& list);
    Card find(const HandCard& card) const;
    int positionOf(const CardSprite& card) const;
    Card display(const HandCard& card);
    void placeAtSource(CardSprite& card);
    void takeOver(std::int32_t count);

    // How cards move. Each gives the seconds until the card is in its place.
    double move(const Card& card, const CardPlace& place);
    double glide(const Card& card, double seconds, platform::Ease ease);
    double flyFromDeck(const Card& card);
    void beSeen(const Card& card);
    void endMove(CardSprite& card);
    void completeIntro();

    // How cards look, and what touches do.
    void refreshAll();
    void coverCards();
    void refresh(CardSprite& card);
    void onTouchBegin(const ItemTouch& touch);
    void onTouchEnd();
    void onTouchTakenBack();
    void onSelect(const ItemTouch& touch);
    void onHover(const ItemTouch& touch);
    void onOut(const ItemTouch& touch);

    void cancelDiscard();
    void onDiscarded(const CardDiscarded& discarded);
    void onReplay(const HandCard& played);

    Inject<ActionQueue> queue_;
    Inject<platform::Clock> clock_;
    Inject<CardOrigins> origins_;
    Inject<CardPool> pool_;
    Inject<CardView> large_;
    Inject<DrawCard> draw_;
    Inject<DrawSound> drawSound_;
    Inject<GameActionAuthorizer> authorizer_;
    Inject<GetPlayerDeckScreenSource> deck_;
    Inject<HandMemory> memory_;
    Inject<HudCardDragController> drag_;
    Inject<HudMouseCardController> mouse_;
    Inject<LessonLocks> lesson_;
    Inject<MatchModel> match_;
    Inject<PlayerSpellsModel> hands_;
    Inject<SpellInterfaceModel> playing_;
    Inject<UserControlsStrategy> controls_;

    std::shared_ptr<Group> fan_;
    std::vector<HeldCard> cards_;  // in the order in which they came
    std::shared_ptr<DiscardView> discard_;
    std::unique_ptr<HudCardTouchManager> touches_;
    HeldCard touched_;
    bool introComplete_ = false;
};

}  // namespace quill
