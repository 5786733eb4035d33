#include "server/matches/computer/Trial.h"

#include <algorithm>

#include "base/JsonLists.h"
#include "platform/data/Json.h"
#include "rules/play/effects/StealthDisplayStrategy.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"
#include "server/content/Chance.h"
#include "server/content/Newest.h"
#include "server/matches/DeckBook.h"
#include "server/matches/NewMatch.h"

namespace server {

using platform::member;

namespace {

// Enough for a few turns: every copy of the board holds them, too.
constexpr int DRAWN_OF_A_GROUP = 10;

bool isOf(const json::value& record, std::string_view owner) {
    return quill::toPlainText(member(record, "owner")) == owner;
}

/// What lies in wait for the others, on whatever piece. False when there was nothing.
bool removeTraps(json::value& piece) {
    json::array& effects = piece.get_object()["effects"].get_array();
    json::array seen;
    for (json::value& effect : effects) {
        const std::string kind = quill::toPlainText(member(effect, "effect"));
        if (!kind.starts_with("trap")) seen.push_back(std::move(effect));
    }
    const bool hadTraps = seen.size() < effects.size();
    effects = std::move(seen);
    return hadTraps;
}

}  // namespace

Trial::Trial(const Situation& situation, const std::shared_ptr<const quill::Content>& content)
    : HeadlessMatch(situation.record.version, content) {
    const json::object record = situation.record.save();
    load(record, situation.state);
    sit(situation.player);
    const json::object seen = hideFrom(situation.player, situation.state, *content);
    load(record, seen, std::make_shared<const json::object>(situation.support));
}

json::object Trial::hideFrom(const std::string& player, json::object board,
                             const quill::Content& content) {
    const std::string opponent = match().getCurrentOpponent(player);
    platform::Random random(static_cast<std::uint64_t>(state().turnCount));
    hidePieces(opponent, board);
    // The opponent plays the cards that players of the faction mostly have.
    std::vector<std::string> guess = guessCards(opponent, content);
    shuffle(guess, random);
    std::size_t next = 0;
    const auto any = [&] { return guess.empty() ? std::string() : guess[next++ % guess.size()]; };
    for (json::value& hand : board["spellHand"].get_array()) {
        if (!isOf(hand, opponent)) continue;
        for (json::value& card : hand.get_object()["cardHandWithData"].get_array()) {
            card.get_object()["name"] = any();
            card.get_object()["mods"] = json::object();
        }
    }
    for (json::value& deck : board["spellList"].get_array()) {
        json::value& cards = deck.get_object()["spells"];
        if (isOf(deck, opponent)) {
            for (json::value& card : cards.get_array()) card = any();
        } else {
            // A player knows what is left of their deck, but not its order.
            std::vector<std::string> left = quill::readTexts(cards);
            std::ranges::sort(left);
            shuffle(left, random);
            cards = quill::writeList(left);
        }
    }
    wire::write(dealLists(state(), random), board);
    board["specialCards"] = drawGroups(*content.tables(), DRAWN_OF_A_GROUP, random);
    return board;
}

void Trial::hidePieces(const std::string& opponent, json::object& board) {
    const auto& stealth = get<quill::StealthDisplayStrategy>();
    json::array units;
    for (json::value& unit : board["units"].get_array()) {
        const auto piece = match().getUnit(quill::toPlainText(member(unit, "_id")));
        if (!stealth.isHiddenUnit(piece)) units.push_back(std::move(unit));
    }
    hasSecrets_ = units.size() < board["units"].get_array().size();
    board["units"] = std::move(units);
    for (const char* kind : {"units", "buildings"}) {
        for (json::value& piece : board[kind].get_array()) {
            if (isOf(piece, opponent) && removeTraps(piece)) hasSecrets_ = true;
        }
    }
}

std::vector<std::string> Trial::guessCards(const std::string& player,
                                           const quill::Content& content) {
    const auto& teams = match().current()->teamsOf(player);
    const Deck* deck =
        readOnce<DeckBook>(content).ofTeam(teams.empty() ? std::string() : teams.front());
    return deck ? deck->cards : std::vector<std::string>();
}

}  // namespace server
