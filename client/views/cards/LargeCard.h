#pragma once

#include <string>

#include "client/ui/Panel.h"
#include "client/views/cards/HeldCard.h"

namespace quill {

class CardHelp;
class NewCardsModel;
class Scroller;

/// Lifts a card out of a list into the middle of the screen, says what there is to say about it,
/// and puts it back at the next tap. It lies above all else in its screen, at the upper left.
class LargeCard : public Panel {
public:
    /// The card begins to go back.
    static constexpr platform::Event<> CLOSED{"LargeCard.CLOSED"};

    explicit LargeCard(std::string version) : version_(std::move(version)) {}
    void postConstruct();

    /// Nothing happens while another card is shown.
    void show(const std::shared_ptr<Scroller>& list, const std::shared_ptr<CardSprite>& card);
    void putBack();
    bool isOpen() const { return bool(card_); }

    /// What belongs to the shown card, around the middle of the screen. It goes with the card.
    Group& beside() { return *beside_; }

    void dispose() override;

private:
    void fitScreen();
    void say(const std::string& card);
    void onPutBack();
    void returnCard();

    Inject<CardHelp> help_;
    Inject<NewCardsModel> newCards_;
    std::string version_;
    std::shared_ptr<platform::DisplayObject> shroud_;
    std::shared_ptr<Group> place_;
    std::shared_ptr<Group> words_;
    std::shared_ptr<Group> beside_;
    std::shared_ptr<Scroller> list_;
    HeldCard card_;
    platform::Point home_;  // in the list, from the left end of its middle line
};

}  // namespace quill
