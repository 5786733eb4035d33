/*
 * Loads the player's decks into UserDecksModel and names those that have no name yet. It asks the
 * server only after all waiting saves are through, and a deck with unsaved edits can outlast the
 * reply. Each save marks what was loaded as outdated.
 */
#include "client/core/decks/UserDecksLoader.h"

#include <algorithm>
#include <functional>

#include "base/JsonLists.h"
#include "client/core/decks/DeckEditorModel.h"
#include "client/core/decks/DeckEditorSaveRequests.h"
#include "client/core/decks/UserDecksModel.h"
#include "client/core/rewards/ShowRewardsFromServer.h"
#include "client/framework/localization/LocalizationRepository.h"
#include "platform/data/Json.h"

namespace quill {

INJECTABLE(UserDecksLoader)

using platform::member;

namespace {

constexpr const char* NAMELESS = "__auto";

}  // namespace

void UserDecksLoader::postConstruct() {
    BelongingsLoader::postConstruct();
    for (const auto& event : {CardsEvent::SAVE, CardsEvent::SILENT_SAVE}) {
        listen(event, &UserDecksLoader::outdate);
    }
    rewards_->add("deckResync", this, &UserDecksLoader::onResync);
}

void UserDecksLoader::ask() {
    // Asked earlier, the server would reply with decks that lack the changes still in the outbox.
    // The guard ties the callback to the life of this loader.
    saves_->completeBeforeScreenLoad(life_.guard([this] { BelongingsLoader::ask(); }));
}

void UserDecksLoader::take(const json::value& reply) {
    auto decks = read(member(reply, "decksAndLevels"));
    if (editor_->saveOnBack) {
        const auto edited = std::ranges::find(decks, editor_->currentId(), &UserDeck::id);
        // Equal counts mean that the server knows no later change, so the edited deck replaces the
        // loaded one. If ours has 4 saves and the reply 5, the reply wins and the unsaved edits
        // are dropped.
        const auto ours = editor_->current();
        // What was changed on another device since is newer.
        if (edited != decks.end() && ours && (*edited)->saves == ours->saves) *edited = ours;
    }
    decks_->setData(std::move(decks));
}

void UserDecksLoader::setDeckData(const json::value& decksAndLevels) {
    decks_->setData(read(decksAndLevels));
}

std::vector<UserDecksLoader::Deck> UserDecksLoader::read(const json::value& decksAndLevels) const {
    auto decks = readRecords<UserDeck>(member(decksAndLevels, "decks"));
    // Each name is set before the next deck is looked at, so two nameless decks of the same
    // factions become #1 and #2.
    for (const Deck& deck : decks) nameDeck(*deck, decks);
    return decks;
}

void UserDecksLoader::addDeck(const json::object& data) {
    const auto deck = std::make_shared<UserDeck>();
    deck->load(data);
    nameDeck(*deck, decks_->all());
    decks_->add(deck);
}

void UserDecksLoader::nameDeck(UserDeck& deck, const std::vector<Deck>& others) const {
    if (deck.label != NAMELESS) return;
    const std::string factions = factionsOf(deck);
    for (int number = 1; deck.label == NAMELESS; ++number) {
        const std::string name = factions + " #" + std::to_string(number);
        // Takes the lowest free number: with #1 and #3 in use it is #2. The deck may be among the
        // others, as its placeholder label matches no such name.
        if (std::ranges::none_of(others, [&](const Deck& one) { return one->label == name; })) {
            deck.label = name;
        }
    }
}

std::string UserDecksLoader::factionsOf(const UserDeck& deck) const {
    std::vector<std::string> teams = deck.getTeams();
    if (teams.empty()) return {};
    if (teams.size() == 1) return texts_->getText("team." + teams[0]);
    // Sorted, a pair of factions gives the same name whichever of them is the main one.
    std::ranges::sort(teams, std::greater());
    return texts_->getText("team.short." + teams[0]) + " / " +
           texts_->getText("team.short." + teams[1]);
}

}  // namespace quill
