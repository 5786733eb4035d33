/*
 * Makes up moves for a player from what the rules offer at the moment, and the random lists a
 * server would send with a turn. A wish draws pieces and cards in random order until one of them
 * yields an action; pieces can move, attack or heal, and cards need a target that suits them. The
 * class only proposes: running the action is left to the caller. One random generator serves all
 * choices, so the seed, the state of the match and the order of calls decide the outcome together.
 */
#pragma once

#include <algorithm>
#include <numeric>
#include <string>
#include <vector>

#include "platform/data/Json.h"
#include "platform/data/Random.h"
#include "rules/play/HeadlessMatch.h"
#include "rules/play/combat/AttackTargetStrategy.h"
#include "rules/play/combat/HealTargetStrategy.h"
#include "rules/play/movement/Pathing.h"
#include "rules/play/orders/CreateCombinedMoveAndAttack.h"
#include "rules/play/targets/SpellTargetStrategy.h"
#include "rules/state/actions/BoardActions.h"
#include "rules/state/actions/SpellAction.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/outside/Seat.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace test {

/// Thinks of what a player could do, with no plan at all.
class RandomPlayer {
public:
    /// On any client that shows a match.
    RandomPlayer(quill::Injector& client, std::uint64_t seed) : client_(client), random_(seed) {}
    // Works on the match's own injector, so it sees the state of that match and not a copy.
    RandomPlayer(quill::HeadlessMatch& match, std::uint64_t seed)
        : RandomPlayer(match.injector, seed) {}

    /// Something that looks possible; null when nothing comes to mind.
    quill::Action wish(const std::string& player) {
        // Seats the player for whom it thinks, and leaves the seat that way after the call.
        get<quill::Seat>().player = player;
        // Whatever comes to hand: a piece of the board, or a card.
        const quill::Pieces& pieces = match().boardObjects();
        const auto cards = match().getSpells(player);
        // One number for each candidate, the pieces first and then the cards. With 4 pieces and 3
        // cards, place 5 is the second card, cards[5 - 4].
        std::vector<std::size_t> places(pieces.size() + cards.size());
        std::iota(places.begin(), places.end(), std::size_t{0});
        while (!places.empty()) {
            const auto taken = places.begin() + std::ptrdiff_t(random_.below(places.size()));
            const std::size_t place = *taken;
            // Each candidate is tried once at most, so the loop ends even when nothing can be
            // done.
            places.erase(taken);
            const quill::Action action = place < pieces.size()
                                             ? useOf(pieces[place], player)
                                             : useOf(cards[place - pieces.size()], player);
            if (action) return action;
        }
        return nullptr;
    }
    /// What a server deals for a turn.
    json::object chance() {
        // Draws the pieces one by one into a random order. Both lists of ids get this same order.
        json::array pieces, places;
        quill::Pieces board = match().getCombatObjects();
        while (!board.empty()) {
            const auto taken = board.begin() + std::ptrdiff_t(random_.below(board.size()));
            pieces.emplace_back((*taken)->id());
            board.erase(taken);
        }
        // Twenty numbers from 1 to 9, as below(9) gives 0 to 8; the same number may come up
        // repeatedly.
        for (int i = 0; i < 20; ++i) places.emplace_back(1 + random_.below(9));
        return {{"randomTargets", pieces}, {"randomEnemyList", pieces}, {"randomCardList", places}};
    }

private:
    template <class Class>
    Class& get() {
        return client_.get<Class>();
    }
    quill::MatchModel& match() { return get<quill::MatchModel>(); }

    // Needs at least one value, so callers check for an empty list or know that theirs isn't.
    template <class Value>
    Value pick(const std::vector<Value>& values) {
        return values[random_.below(values.size())];
    }

    quill::Action useOf(const quill::HandCard& card, const std::string& player) {
        const std::string aim = aimOf(card, player);
        // An empty aim means that the card has no target now, and wish() goes on to the next
        // candidate.
        if (aim.empty()) return nullptr;
        const auto cast = std::make_shared<quill::SpellAction>(player, card->name, aim, card);
        pay(*cast);
        return cast;
    }

    quill::Action useOf(const quill::Piece& piece, const std::string& player) {
        // The board also holds the other player's pieces and may hold dead ones; neither can be
        // given orders here.
        if (piece->owner() != player || piece->isDead()) return nullptr;
        std::vector<quill::Action> wishes;
        think(piece, wishes);
        return wishes.empty() ? nullptr : pick(wishes);
    }

    // Collects at most one move, at most one move with an attack, and an attack for each target.
    // With three targets and both others possible there are five wishes, so useOf() picks an
    // attack three times in five.
    void think(const quill::Piece& piece, std::vector<quill::Action>& wishes) {
        const auto map = get<quill::Pathing>().getValidMovement(piece);
        // A piece that can't go anywhere gets no move, but may still attack or heal.
        if (const auto tiles = map.getTiles(); !tiles.empty()) {
            const quill::Tile end = pick(tiles);
            wishes.push_back(std::make_shared<quill::MovementAction>(piece->owner(), piece->id(),
                                                                     map.getPath(end.x, end.y)));
        }
        auto targets = get<quill::AttackTargetStrategy>().all(piece);
        // Healing is ordered with the same kind of action as an attack, so the targets of both can
        // share one list.
        std::ranges::copy(get<quill::HealTargetStrategy>().all(piece), std::back_inserter(targets));
        // Drawn from the whole board, so it may be a friend or out of reach; then no combined
        // action need come back. The list isn't empty, for the piece itself came from it.
        const quill::Piece prey = pick(match().boardObjects());
        if (auto both = get<quill::CreateCombinedMoveAndAttack>().getAction(piece, map, prey)) {
            wishes.push_back(std::move(both));
        }
        for (const quill::Piece& target : targets) {
            wishes.push_back(
                std::make_shared<quill::AttackAction>(piece->owner(), piece->id(), target->id()));
        }
    }

    // Writes the target as the action wants it: "x,y" for a place, or the id of a piece. Empty
    // means that there is none.
    std::string aimOf(const quill::HandCard& card, const std::string& player) {
        const auto& strategy = get<quill::SpellTargetStrategy>();
        const quill::SpellTargetInfo& info = strategy.getTargetInfo(card->name);
        // An immediate card asks for no choice, so it gets the same place each time.
        if (info.type == quill::SpellTargetInfo::TYPE_IMMEDIATE) return "16.5,12.5";
        if (info.type == quill::SpellTargetInfo::TYPE_AREA) {
            quill::TileList tiles;
            // The area comes as a map of yes and no; its tiles are listed first so that each is
            // equally likely.
            strategy.getAreaTargets(card->name, player).forEachTrue([&](int x, int y) {
                tiles.push_back({x, y});
            });
            if (tiles.empty()) return {};
            const quill::Tile tile = pick(tiles);
            return std::to_string(tile.x) + "," + std::to_string(tile.y);
        }
        const quill::Pieces pieces = strategy.getSpellTargets(card->name, card, player);
        return pieces.empty() ? std::string() : pick(pieces)->id();
    }

    /// With another card, if this one asks for it.
    void pay(quill::SpellAction& cast) {
        const auto* spell = get<quill::MatchContent>().card(cast.spell);
        // A card that the content doesn't know, or that has no discard price, is cast as it is.
        if (!spell || spell->discard == 0) return;
        // The card being cast came from this hand, so there is something to pick from.
        const quill::HandCard price = pick(match().getSpells(cast.owner));
        cast.spellData.discard = {{.id = price->id, .name = price->name}};
    }

    quill::Injector& client_;
    platform::Random random_;
};

}  // namespace test
