/*
 * Checks what a player owns and what follows from it: counts of cards, filtered lists, marks on
 * new cards, remembered filters and the castles. Each test runs a client on a small table of
 * cards, gives the player some with own(), and then plays the server by answering, failing or
 * sending messages. The fixture turns card events into words in a log, so that the order and
 * number of events can be compared as text. seen() takes the log out, and after() lets time pass
 * before it gives back what was logged.
 */
#include <gmock/gmock.h>

#include "base/Received.h"
#include "client/core/account/User.h"
#include "client/core/achievements/UpdateCollectionScore.h"
#include "client/core/castles/UpdateCastle.h"
#include "client/core/castles/UserCastlesModel.h"
#include "client/core/collection/CardsEvent.h"
#include "client/core/collection/DrawCardCollection.h"
#include "client/core/collection/FullCollectionScreenModel.h"
#include "client/core/collection/NewCardsModel.h"
#include "client/core/collection/UserCardsModel.h"
#include "client/core/decks/UserDecksLoader.h"
#include "client/core/decks/UserDecksModel.h"
#include "client/core/factions/UserFactionsModel.h"
#include "client/core/servers/ServerConfigData.h"
#include "client/framework/identity/UserEvent.h"
#include "client/framework/sockets/SocketEvent.h"
#include "rules/play/tutorial/NuxEvent.h"
#include "tests/client/core/collection/Collector.h"
#include "wire/messages/Account.h"
#include "wire/messages/Packs.h"

namespace quill {
namespace {

using testing::ElementsAre;

// The cards differ in what the lists care about: squire is a starter, honk belongs to tournaments,
// relic to an old set, secret is hidden, and omen costs 101, which keeps it out of every list
// below even when it is owned.
constexpr const char* TABLES = R"({
    "MetaGameConfig": [{"time": 1, "cardSellStackThreshold": 3}],
    "Spell": [{"name": "squire", "cost": 1, "team": "crusaders", "category": "starter",
               "spell_type": "unit_card", "unitOrBuildingDisplay": "squire"},
              {"name": "lancer", "cost": 3, "team": "crusaders"},
              {"name": "honk", "cost": 9, "team": "pirates"},
              {"name": "ink", "cost": 0}, {"name": "relic", "cost": 2, "team": "pirates"},
              {"name": "secret", "cost": 2}, {"name": "omen", "cost": 101}],
    "Card": [{"spell_name": "squire", "set": "alpha", "shard_buy_price": 40, "shard_buy_price_foil": 400},
             {"spell_name": "lancer"}, {"spell_name": "honk", "set": "tournament"}, {"spell_name": "ink"},
             {"spell_name": "relic", "set": "legacy"}, {"spell_name": "secret", "isHidden": 1},
             {"spell_name": "omen"}],
    "Localization": [{"key": "spell.title.squire", "text": "Ink Squire"}]})";

struct CollectionTest : testing::Test, Collector {
    CollectionTest() : Collector(test::readObject(TABLES)) {
        listen(CardsEvent::CARDS_LOADED, [this] { log += "loaded "; });
        listen(CardsEvent::CARDS_UPDATED, [this] { log += "updated "; });
        listen(CardsEvent::CARD_EARNED,
               [this](const CardEarned& earned) { log += "+" + earned.cardName + " "; });
    }
    // Empties the log as it hands it over, so a check sees just the events since the one before.
    std::string seen() { return std::exchange(log, {}); }

    UserCardsModel& cards = get<UserCardsModel>();
};

TEST_F(CollectionTest, CountsCardsAsTheServerTells) {
    own({{"squire", 1}, {"", 5}, {"lancer", 0}, {"?", 1}, {"__shiny_squire", 1}});
    EXPECT_EQ(seen(), "loaded ");
    // The entry without a name and the one with quantity 0 are dropped, but a name that the tables
    // don't know is kept.
    EXPECT_THAT(cards.all(), ElementsAre(UserCard{"?", 1}, UserCard{"squire", 1},
                                         UserCard{"__shiny_squire", 1}));
    // The list adds a copy for each mention, so squire goes from 1 to 3, while the map sets a
    // quantity outright. Both are followed by a single update event.
    wire::CardUpdates update{.cards = {"squire", "squire", "ink"}};
    update.updates["honk"] = 0;
    cards.updateCards(update, VERSION);
    // Squire was owned before and isn't announced as earned; honk is, though its quantity is 0.
    EXPECT_EQ(seen(), "+ink +honk updated ");
    EXPECT_EQ(cards.getQuantity("squire"), 3);
    EXPECT_EQ(cards.getQuantity("honk"), 0);
    EXPECT_FALSE(cards.hasLegacyCards());
    cards.setQuantity("relic", 5, VERSION);
    EXPECT_TRUE(cards.hasLegacyCards());
    // Three squires at 40 and one foil at 400 make 520. Relic and ink have no price and add
    // nothing.
    EXPECT_EQ(get<UpdateCollectionScore>().getCollectionScore(VERSION), 3 * 40 + 400);
    cards.tradeInCapStacks();
    // The five relics are cut down to the threshold of 3 in the table.
    EXPECT_EQ(cards.getQuantity("relic"), 3);
}

TEST_F(CollectionTest, AsksAnewAfterABreakUntilItKnows) {
    own({{"squire", 1}});
    start<UserCardsLoader>();
    api.fail("getStartupCardsOnly", "desync");
    // Two events in a row lead to one request. It fails, and 2 seconds pass without another; it
    // takes the next event to ask again.
    send(SERVER_CONFIG_UPDATED);
    send(SERVER_CONFIG_UPDATED);
    after(2);
    EXPECT_EQ(api.heard(), "getStartupCardsOnly ");
    api.answer("getStartupCardsOnly", {{"cards", {{{"name", "ink"}, {"quantity", 2}}}}});
    send(SERVER_CONFIG_UPDATED);
    EXPECT_EQ(after(2), "loaded ");
    // The answer replaces the cards held before, so the squire is gone.
    EXPECT_THAT(cards.all(), ElementsAre(UserCard{"ink", 2}));
}

TEST_F(CollectionTest, ListsCardsThroughTheFilters) {
    // The owned cards include a foil, an old card, one that is too expensive to be listed and one
    // that the tables don't know.
    own({{"honk", 1}, {"__shiny_lancer", 1}, {"relic", 1}, {"omen", 1}, {"?", 1}});
    auto& lists = get<DrawCardCollection>();
    // Some filters mean more than their value says: cost 7 takes in honk, which costs 9, whereas
    // cost 0 is a real choice and not the lack of one. The set "core" finds squire of "alpha", and
    // "toc" finds the tournament card. Relic is listed only when its old set is asked for.
    const struct {
        const char* name;
        CardFilters filters;
        std::vector<std::string> all, crafting, deck;
    } rows[] = {
        {"none",
         {},
         {"__shiny_lancer", "honk", "ink", "squire", "lancer"},
         {"ink", "lancer", "honk"},
         {"__shiny_lancer", "honk"}},
        {"foils",
         {.foils = true},
         {"__shiny_lancer", "honk", "__shiny_ink", "__shiny_squire", "__shiny_honk"},
         {"__shiny_ink", "__shiny_squire", "__shiny_lancer", "__shiny_honk"},
         {"__shiny_lancer", "honk"}},
        {"faction", {.faction = "neutral"}, {"ink"}, {"ink"}, {}},
        {"highest cost", {.cost = 7}, {"honk"}, {"honk"}, {"honk"}},
        {"no cost", {.cost = 0}, {"ink"}, {"ink"}, {}},
        {"old set", {.set = "legacy"}, {"relic"}, {"relic"}, {"relic"}},
        {"first set", {.set = "core"}, {"squire"}, {}, {}},
        {"tournaments", {.set = "toc"}, {"honk"}, {"honk"}, {"honk"}},
        {"units", {.type = "units"}, {"squire"}, {}, {}},
        {"spells",
         {.faction = "crusaders", .type = "spells"},
         {"__shiny_lancer", "lancer"},
         {"lancer"},
         {"__shiny_lancer"}},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        // Owned cards come first and then the others, both by cost: lancer 3 and honk 9, then ink
        // 0, squire 1 and lancer 3. With foils on, the cards not owned appear as foils, while an
        // owned plain honk stays.
        EXPECT_EQ(lists.getFilteredBySpellName(row.filters, VERSION), row.all);
        // Crafting goes by cost alone, whether a card is owned or not. The plain squire is missing
        // as a starter, but its foil is offered.
        EXPECT_EQ(lists.getFilterForCrafting(row.filters, VERSION), row.crafting);
        // A deck can be built just from owned cards, so the foil switch changes nothing here.
        EXPECT_EQ(lists.getFilterForDeckBuilding(row.filters, VERSION), row.deck);
    }
    own({{"secret", 1}});
    // Relic has the same cost but is kept out by its old set.
    EXPECT_THAT(lists.getFilterForCrafting({.cost = 2}, VERSION), ElementsAre("secret"))
        << "it is owned";
}

TEST_F(CollectionTest, MarksNewCardsAlsoWhenAnotherPlayerOnThisDeviceHadThem) {
    auto& marks = get<NewCardsModel>();
    own({{"lancer", 1}});
    get<User>().setup({.id = "bea"});
    send(NuxEvent::START_FIRST_MATCH);
    cards.setQuantity("lancer", 1, VERSION);
    // What the player before had on this device must not count as seen by Bea.
    EXPECT_TRUE(marks.isNew("lancer"));
}

TEST_F(CollectionTest, MarksCardsThatAreNewOnThisDevice) {
    auto& marks = get<NewCardsModel>();
    // Cards of the first load are the starting point and get no mark, nor does a further copy of
    // one of them.
    own({{"squire", 1}});
    cards.setQuantity("squire", 2, VERSION);
    cards.setQuantity("__shiny_lancer", 1, VERSION);
    cards.setQuantity("lancer", 1, VERSION);
    cards.setQuantity("ink", 1, VERSION);
    EXPECT_FALSE(marks.isNew("squire"));
    EXPECT_TRUE(marks.isNew("lancer"));
    // The lancer and its foil share one mark, so three changes make two new cards: lancer and ink.
    EXPECT_EQ(marks.getNewCardCount(), 2);
    EXPECT_EQ(marks.getNewCardsForFaction("crusaders"), 1);
    EXPECT_EQ(marks.getNewCardsForFaction("neutral"), 1);
    seen();
    // Looking at the foil clears the mark of the plain card as well.
    marks.inspectedCard("__shiny_lancer");
    marks.inspectedCard("honk");
    EXPECT_EQ(seen(), "updated ") << "only for the new one";

    send(UserEvent::CLEAR);
    EXPECT_EQ(marks.getNewCardCount(), 0);
    get<Auth>().saveId("ann");
    own({{"squire", 1}, {"ink", 1}, {"honk", 1}});
    EXPECT_TRUE(marks.isNew("ink"));
    cards.setQuantity("lancer", 1, VERSION);
    // Ink alone is left. Squire was there from the start, and both lancer and honk were inspected
    // before the clear, so what was seen outlives it.
    EXPECT_EQ(marks.getNewCardCount(), 1) << "the lancer was seen before";
}

TEST_F(CollectionTest, RemembersTheFiltersOfEachPlayer) {
    get<UserFactionsModel>().load({"pirates"});
    auto& filters = get<FullCollectionScreenModel>();
    EXPECT_EQ(filters.getFactionFilter(), "pirates") << "the player's own faction";
    EXPECT_EQ(filters.getCostFilter(), -1);
    EXPECT_FALSE(filters.getFoilsOn());
    // An empty faction is a choice too and must not fall back to the player's own.
    filters.setFactionFilter("");
    filters.setCostFilter(0);
    filters.setFoilsOn(true);
    // Another player starts from the defaults and not from the choices just made.
    get<Auth>().saveId("ben");
    EXPECT_EQ(filters.getFactionFilter(), "pirates");
    EXPECT_FALSE(filters.getFoilsOn());
    // Gives the filters time to be written before the files are copied.
    after(2);

    // The next run reads them from the device.
    Collector next(test::readObject(TABLES));
    // The files must be in place before the model is first asked for.
    next.files = files;
    auto& read = next.get<FullCollectionScreenModel>();
    // The empty string and the 0 have to come back as they were saved, not be taken for missing
    // values and replaced by the defaults.
    EXPECT_EQ(read.getFactionFilter(), "");
    EXPECT_EQ(read.getCostFilter(), 0);
    EXPECT_TRUE(read.getFoilsOn());
}

TEST_F(CollectionTest, GivesADeckItsCastleWhenTheServerAgrees) {
    get<UserDecksLoader>().setDeckData({{"decks", {{{"_id", "d1"}, {"castleName", "neutral"}}}}});
    std::string results;
    // Adds one sign for each call back, so the string shows the order of the results and also a
    // result that comes twice.
    const auto ask = [&](const char* deck, const char* castle) {
        get<UpdateCastle>().update(deck, castle,
                                   [&](bool success) { results += success ? "+" : "-"; });
    };
    // Neither of these reaches the server: an unknown deck fails at once, and a castle that the
    // deck already has succeeds at once.
    ask("gone", "snail");
    ask("d1", "neutral");
    EXPECT_EQ(after(0), "");
    ask("d1", "snail");
    EXPECT_EQ(after(0), "updateCastle ");
    EXPECT_EQ(results, "-+");
    // The deck changes with this message; until it comes the caller has heard nothing about the
    // request.
    say({{"route", "setCastleResult"}, {"deckId", "d1"}, {"castleName", "snail"}});
    EXPECT_EQ(results, "-++");
    EXPECT_EQ(get<UserDecksModel>().getDeck("d1")->castleName, "snail");
    ask("d1", "helm");
    after(0);
    // Several errors arrive for one request, yet the caller must hear of a single failure.
    for (int i = 0; i < 4; ++i) say({{"route", "setCastleResult"}, {"error", "not_owned"}});
    EXPECT_EQ(results, "-++-");

    auto& castles = get<UserCastlesModel>();
    // A castle listed twice is kept once. Of the loot below, the castle is added and the other
    // item is passed over.
    castles.load(Received({{"list", {"snail", "snail"}}}));
    castles.updateFromPackOpen({.loot = {{"castle", {}, "helm"}, {"cp", 5}}});
    EXPECT_THAT(castles.getList(), ElementsAre("snail", "helm"));
}

}  // namespace
}  // namespace quill
