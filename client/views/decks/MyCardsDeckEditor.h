#pragma once

#include <memory>
#include <string>

#include "client/ui/Panel.h"
#include "client/views/cards/HeldCard.h"

namespace quill {

class CardPool;
class CostCurve;
class DeckAutoBuilder;
class DeckEditorModel;
class DialogPopupController;
class DrawMiniCard;
class MetaGameConfig;
class MiniDeckDisplay;
class MyCardsViewStateModel;
class NewCardsModel;
struct UserCard;

/// The deck that is edited, below the cards that fit into it. It hangs at the lower left corner of
/// the screen; "ui-collection" must be loaded.
class MyCardsDeckEditor : public Panel {
public:
    /// The player wants to see what else there is to change: DeckOptions.
    static constexpr platform::Event<> OPTIONS{"MyCardsDeckEditor.OPTIONS"};

    explicit MyCardsDeckEditor(std::string version) : version_(std::move(version)) {}
    void postConstruct();

    /// Another deck is edited now.
    void loadDeck() { showDeck(); }
    /// The player has tapped a card of the collection: a copy joins the deck, if it can.
    void tapCard(const CardSprite& card);

    /// Closes the deck; one that isn't full may be filled before.
    void leave();
    /// Puts away the large card of a small one. False when there is none.
    bool cancelInspect();
    void setVisible(bool visible) override;
    void dispose() override;

private:
    void showDeck();
    void count(std::int32_t cards, std::int32_t units);
    void flyIn(const CardSprite& card);
    void land(const std::string& card);
    void takeOut(const UserCard& card);
    void close();

    Inject<CardPool> pool_;
    Inject<DeckAutoBuilder> builder_;
    Inject<DeckEditorModel> editor_;
    Inject<DialogPopupController> dialogs_;
    Inject<DrawMiniCard> draw_;
    Inject<MetaGameConfig> config_;
    Inject<MyCardsViewStateModel> view_;
    Inject<NewCardsModel> newCards_;
    std::string version_;
    std::shared_ptr<MiniDeckDisplay> row_;
    std::shared_ptr<CostCurve> costs_;
    std::shared_ptr<platform::Text> cards_;
    std::shared_ptr<platform::Text> units_;
    HeldCard flying_;
};

}  // namespace quill
