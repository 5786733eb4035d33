#include <gmock/gmock.h>

#include "client/controller/StateController.h"
#include "client/controller/StateMap.h"
#include "client/controller/States.h"
#include "client/core/collection/UserCardsModel.h"
#include "client/core/decks/DeckEditorModel.h"
#include "client/core/decks/UserDecksLoader.h"
#include "client/core/decks/UserDecksModel.h"
#include "client/framework/assets/TextureAtlasLoader.h"
#include "client/views/cards/CardPool.h"
#include "client/views/cards/DrawCard.h"
#include "client/views/decks/MyCardsDeckEditor.h"
#include "tests/client/ui/Screen.h"
#include "tests/support/Board.h"

namespace quill {
namespace {

using testing::ElementsAre;

/// Ann edits a deck of two squires, of whom she owns three.
struct DeckEditorViewTest : testing::Test, test::Board {
    DeckEditorViewTest() {
        get<StateMap>().add<test::BlankScreen>(States::MY_CARDS);
        get<StateController>().goToState(States::MY_CARDS);
        get<TextureAtlasLoader>().preload("ui-collection");
        get<UserCardsModel>().loadCards(
            {{{"name", "squire"}, {"quantity", 3}}, {{"name", "archer"}, {"quantity", 1}}}, "1");
        loadDeck({"crusaders"});
        get<DeckEditorModel>().cmsVersion = "1";
        advance(1);
        get<FastEventBus>().send(CardsEvent::DECK_SELECT, {"d"});
        editor = get<Injector>().instantiate<MyCardsDeckEditor>("1");
        editor->moveTo(0, 640);
        get<MainView>().addChild(editor);
    }

    void loadDeck(const json::array& teams) {
        get<UserDecksLoader>().setDeckData(
            {{"decks", {{{"_id", "d"}, {"teams", teams}, {"cards", {"squire", "squire"}}}}}});
    }
    /// Taps the card as it lies in the collection.
    void tap(const char* name) {
        const HeldCard card(get<CardPool>().request(name, {}, {}, "1"));
        get<MainView>().addChild(card.get());
        card->moveTo(500, 200);
        editor->tapCard(*card);
        get<MainView>().removeChild(*card);
    }
    const std::vector<std::string>& deck() { return get<UserDecksModel>().all()[0]->getCardList(); }

    std::shared_ptr<MyCardsDeckEditor> editor;
};

TEST_F(DeckEditorViewTest, CardsFlyIntoTheDeckWhileThereAreAny) {
    const auto isFlying = [this] { return editor->find<CardSprite>() != nullptr; };
    tap("archer");
    EXPECT_TRUE(isFlying());
    tap("squire");
    advance(0.1);
    tap("squire");
    tap("archer");
    EXPECT_THAT(deck(), ElementsAre("squire", "squire", "squire", "archer")) << "no more are left";
    EXPECT_TRUE(isFlying());
    advance(0.3);
    EXPECT_FALSE(isFlying());

    tap("archer");
    get<DeckEditorModel>().swapDeckCard("archer");
    tap("archer");
    EXPECT_TRUE(isFlying());
    editor->removeFromParent(true);
    advance(1);
    EXPECT_FALSE(isFlying()) << "who leaves leaves nothing in the air";
}

TEST_F(DeckEditorViewTest, HeroesServeOnlyTheirOwnFaction) {
    get<UserCardsModel>().loadCards({{{"name", "griffon"}, {"quantity", 2}}}, "1");
    tap("griffon");
    EXPECT_THAT(deck(), ElementsAre("squire", "squire", "griffon"));
    loadDeck({"crusaders", "pirates"});
    get<FastEventBus>().send(CardsEvent::DECK_SELECT, {"d"});
    tap("griffon");
    EXPECT_THAT(deck(), ElementsAre("squire", "squire"));
}

}  // namespace
}  // namespace quill
