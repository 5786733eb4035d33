/*
 * Lets a simulated player work on cards and decks through the models and commands of a client.
 * Each habit picks its target with player.any() and returns true once the deed is begun, which may
 * be before its effects are in. What has to wait is a coroutine handed to player.run(). The habits
 * share the editor's current deck as state: DECK_SELECT must come before anything that reads or
 * fills that deck. The table at the end is the only way in.
 */
#include "client/core/cards/CardModel.h"
#include "client/core/castles/UpdateCastle.h"
#include "client/core/castles/UserCastlesModel.h"
#include "client/core/collection/CardsEvent.h"
#include "client/core/collection/UserCardsModel.h"
#include "client/core/crafting/Crafting.h"
#include "client/core/decks/DeckAutoBuilder.h"
#include "client/core/decks/DeckEditorModel.h"
#include "client/core/decks/DeckEditorSaveRequests.h"
#include "client/core/decks/DeckEditorSaver.h"
#include "client/core/decks/NewDeckMaker.h"
#include "client/core/decks/UserDecksModel.h"
#include "client/core/factions/UserFactionsModel.h"
#include "labs/life/Habits.h"
#include "labs/life/Villager.h"

namespace lab {

using namespace quill;

namespace {

constexpr int CHANGES = 5;
// Below this many decks deleteDeck() declines. With exactly three it deletes one and leaves two
// for the other habits.
constexpr std::size_t FEW_DECKS = 3;

bool writeCard(Villager& player) {
    const auto& cards = player.get<CardModel>().allByName(player.version());
    player.get<Crafting>().craft(player.any(cards), player.version());
    player.confirm(Windows::CRAFT_CONFIRM);
    return true;
}

void scrape(Villager& player, const std::string& card) {
    player.get<Crafting>().disenchant(card, player.version());
    player.confirm(Windows::DISENCHANT_CONFIRM);
}

bool scrapeCard(Villager& player) {
    // Held by value, so the list stays as it is while scrape() works with a name taken from it.
    const auto cards = player.get<UserCardsModel>().all();
    scrape(player, player.any(cards).name);
    return true;
}

bool cleanUp(Villager& player) {
    player.get<CleanupCards>().execute();
    player.confirm(Windows::CLEANUP_CONFIRM);
    return true;
}

// Ends only when completeBeforeScreenLoad() calls `done`, so a caller that awaits it goes on after
// the save and not merely after the request.
Chain<> saveDecks(Villager& player) {
    player.send(CardsEvent::SILENT_SAVE);
    co_await answered([&](Done done) {
        player.get<DeckEditorSaveRequests>().completeBeforeScreenLoad(std::move(done));
    });
}

bool editDeck(Villager& player) {
    const auto& decks = player.get<UserDecksModel>().all();
    if (decks.empty()) return false;
    player.send(CardsEvent::DECK_SELECT, {player.any(decks)->id});
    auto& editor = player.get<DeckEditorModel>();
    for (int i = 0; i < CHANGES; ++i) {
        // Asked for again in each round, since the swaps of the last round changed the deck.
        // Without a current deck the habit gives up before it saves.
        const auto deck = editor.current();
        if (!deck) return false;
        if (!deck->getCardList().empty()) editor.swapDeckCard(player.any(deck->getCardList()));
        const auto unused = editor.getUnusedCards();
        // Goes on instead of stopping: the next round takes another card from the deck first,
        // which can leave something unused.
        if (unused.empty()) continue;
        const UserCard& card = player.any(unused);
        if (card.quantity > 0) editor.swapCollectionCard(card.name);
    }
    player.run(saveDecks(player));
    return true;
}

/// The player watches until no more cards come.
Chain<> completeDeck(Villager& player) {
    const auto size = [&player] {
        const auto deck = player.get<DeckEditorModel>().current();
        return deck ? deck->getCardList().size() : 0;
    };
    player.get<DeckAutoBuilder>().fill();
    // Compares the size with that of one pause before. Sizes 12, 20, 20 give two pauses and then
    // the end; a deck still empty after fill(), or none at all, ends the loop at once.
    for (std::size_t seen = 0; size() > seen;) {
        seen = size();
        co_await Pause{1};
    }
    co_await saveDecks(player);
}

bool fillDeck(Villager& player) {
    const auto& decks = player.get<UserDecksModel>().all();
    if (decks.empty()) return false;
    player.send(CardsEvent::DECK_SELECT, {player.any(decks)->id});
    player.run(completeDeck(player));
    return true;
}

/// Perhaps before the server has heard of the deck.
bool scrapeFromDeck(Villager& player) {
    // Leaves its deck selected, and the card below comes from that one.
    if (!editDeck(player)) return false;
    const auto deck = player.get<DeckEditorModel>().current();
    if (!deck->getCardList().empty()) scrape(player, player.any(deck->getCardList()));
    return true;
}

bool makeDeck(Villager& player) {
    auto& factions = player.get<UserFactionsModel>();
    std::vector<std::string> teams = {"crusaders"};
    // The dice are thrown only when the pirates are unlocked; then half of the new decks get them
    // as a second team.
    if (factions.isUnlocked("pirates") && player.dice.below(2) == 0) teams.emplace_back("pirates");
    player.get<NewDeckMaker>().teamsSelected(teams, true);
    return true;
}

bool deleteDeck(Villager& player) {
    const auto& decks = player.get<UserDecksModel>().all();
    if (decks.size() < FEW_DECKS) return false;
    // Enters at the confirmed step, so there is no window to answer as in scrape().
    player.get<DeckEditorSaver>().deleteDeckConfirmed(player.any(decks)->id);
    return true;
}

bool chooseCastle(Villager& player) {
    const auto& decks = player.get<UserDecksModel>().all();
    const auto& castles = player.get<UserCastlesModel>().getList();
    if (decks.empty() || castles.empty()) return false;
    player.get<UpdateCastle>().update(player.any(decks)->id, player.any(castles), [](bool) {});
    return true;
}

}  // namespace

std::span<const Habit> collectingHabits() {
    // Filling a deck stands here twice, so a draw that treats all ten entries alike picks it twice
    // as often as another habit. Being static, the table outlives the span that is returned.
    static constexpr Habit HABITS[] = {
        {"writes a card", writeCard},   {"scrapes a card", scrapeCard},
        {"cleans up", cleanUp},         {"edits a deck", editDeck},
        {"makes a deck", makeDeck},     {"fills a deck", fillDeck},
        {"fills a deck", fillDeck},     {"scrapes a card of a deck", scrapeFromDeck},
        {"deletes a deck", deleteDeck}, {"chooses a castle", chooseCastle},
    };
    return HABITS;
}

}  // namespace lab
