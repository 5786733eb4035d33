#pragma once

#include <string>
#include <vector>

#include "client/ui/list/List.h"
#include "client/views/screens/MenuScreen.h"

namespace quill {

class CardImageRepository;
class CardModel;
class CardPool;
class CardSearch;
class CardSprite;
class DeckAutoBuilder;
class DeckEditorModel;
class DrawCard;
class DrawCardCollection;
class FullCollectionScreenModel;
class HelperBox;
class LargeCard;
class MetaGameConfig;
class MyCardsCraftingView;
class MyCardsDeckEditor;
class MyCardsDecksMenu;
class MyCardsFilterButtons;
class MyCardsViewStateModel;
class NewCardsModel;
class SpellModel;
class UserCardsModel;
class UserStoreTrackingModel;
struct CardFilters;
struct CardOptions;

/// The collection: a row of cards between the filters and a shelf. On the shelf stand the player's
/// decks, the one that is edited, or the scribe's desk, as MyCardsViewStateModel says.
class MyCardsCombinedView : public MenuScreen {
public:
    MyCardsCombinedView();

protected:
    void init() override;
    void compose() override;
    void goBack() override;

private:
    void loadData();
    void addCards();
    void addShelf();
    void addStrip();
    void preloadPictures(std::vector<std::string> names);

    // Which cards are seen.
    void applyState();
    void beginAnew();
    void refresh();
    void rebuild(bool isForced);
    std::vector<std::string> listCards(const CardFilters& filters) const;
    bool isEditing() const;

    // How a card is seen.
    std::shared_ptr<CardSprite> drawCard(const std::string& name);
    void updateCard(CardSprite& card, const std::string& name);
    void mark(CardSprite& card);
    CardOptions optionsFor(const std::string& name) const;
    std::int32_t countOf(const std::string& name) const;

    // What a touch does.
    void onSelect(const std::shared_ptr<CardSprite>& card);
    void onRightClick(const ItemTouch& touch);
    void onHeld(const ItemTouch& touch);
    void enlarge(const std::shared_ptr<CardSprite>& card);

    Inject<CardImageRepository> pictures_;
    Inject<CardModel> rows_;
    Inject<CardPool> pool_;
    Inject<CardSearch> search_;
    Inject<DeckAutoBuilder> builder_;
    Inject<DeckEditorModel> editor_;
    Inject<DrawCard> draw_;
    Inject<DrawCardCollection> collection_;
    Inject<FullCollectionScreenModel> filters_;
    Inject<MetaGameConfig> config_;
    Inject<MyCardsViewStateModel> view_;
    Inject<NewCardsModel> newCards_;
    Inject<SpellModel> spells_;
    Inject<UserCardsModel> cards_;
    Inject<UserStoreTrackingModel> tracking_;

    List<std::string> list_;
    std::string shown_;  // the choices that led to the cards in the list
    std::shared_ptr<MyCardsFilterButtons> strip_;
    std::shared_ptr<MyCardsDecksMenu> decks_;
    std::shared_ptr<MyCardsDeckEditor> deck_;
    std::shared_ptr<MyCardsCraftingView> crafting_;
    std::shared_ptr<HelperBox> help_;
    std::shared_ptr<LargeCard> large_;
};

}  // namespace quill
