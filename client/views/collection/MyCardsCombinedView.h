#pragma once

#include <string>
#include <vector>

#include "client/core/menus/HoldsBack.h"
#include "client/ui/list/List.h"
#include "client/views/screens/MenuScreen.h"

namespace quill {

class CardImageRepository;
class CardModel;
class CardSprite;
class DeckAutoBuilder;
class DeckOptions;
class DrawCollectionCard;
class FilteredCards;
class HelperBox;
class LargeCard;
class MyCardsCraftingView;
class MyCardsDeckEditor;
class MyCardsDecksMenu;
class MyCardsFilterButtons;
class MyCardsViewStateModel;
class NuxModel;
class UserStoreTrackingModel;

/// The collection: a row of cards between the filters and a shelf. On the shelf stand the player's
/// decks, the one that is edited, or the scribe's desk, as MyCardsViewStateModel says.
class MyCardsCombinedView : public MenuScreen, public HoldsBack {
public:
    MyCardsCombinedView();
    bool mayGoBack() override;

protected:
    void init() override;
    void compose() override;
    void goBack() override;

private:
    void loadData();
    void addCards();
    void addShelf();
    void addStrip();
    bool closeTopmost();
    void preloadPictures(std::vector<std::string> names);

    // Which cards are seen.
    void applyState();
    void beginAnew();
    void refresh();
    void rebuild(bool isForced);

    // What a touch does.
    void onSelect(const std::shared_ptr<CardSprite>& card);
    void onRightClick(const ItemTouch& touch);
    void onHeld(const ItemTouch& touch);
    void enlarge(const std::shared_ptr<CardSprite>& card);

    Inject<CardImageRepository> pictures_;
    Inject<CardModel> rows_;
    Inject<DeckAutoBuilder> builder_;
    Inject<DrawCollectionCard> draw_;
    Inject<FilteredCards> shown_;
    Inject<MyCardsViewStateModel> view_;
    Inject<NuxModel> lessons_;
    Inject<UserStoreTrackingModel> tracking_;

    List<std::string> list_;
    std::shared_ptr<platform::Text> nothing_;  // where no card is left
    std::string choices_;                      // that led to the cards in the list
    bool isLeaving_ = false;                   // the player has been asked
    std::shared_ptr<MyCardsFilterButtons> strip_;
    std::shared_ptr<MyCardsDecksMenu> decks_;
    std::shared_ptr<MyCardsDeckEditor> deck_;
    std::shared_ptr<MyCardsCraftingView> crafting_;
    std::shared_ptr<DeckOptions> options_;
    std::shared_ptr<HelperBox> help_;
    std::shared_ptr<LargeCard> large_;
};

}  // namespace quill
