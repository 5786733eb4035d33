#pragma once

#include <algorithm>
#include <numeric>
#include <string>
#include <vector>

#include "core/game/cards/Spell.h"
#include "core/game/cards/SpellModel.h"
#include "core/game/gameplay/actions/BoardActions.h"
#include "core/game/gameplay/actions/CreateCombinedMoveAndAttack.h"
#include "core/game/gameplay/actions/SpellAction.h"
#include "core/game/gameplay/actions/movement/Pathing.h"
#include "core/game/gameplay/combat/AttackTargetStrategy.h"
#include "core/game/gameplay/combat/HealTargetStrategy.h"
#include "core/game/gameplay/map_objects/ICombatObjectInstance.h"
#include "core/game/gameplay/spells/targetting/SpellTargetStrategy.h"
#include "core/game/headless/HeadlessMatch.h"
#include "core/game/match/MatchData.h"
#include "core/game/match/MatchModel.h"
#include "core/game/outside/Seat.h"
#include "platform/data/Json.h"
#include "platform/data/Random.h"

namespace test {

/// Thinks of what a player could do, with no plan at all.
class RandomPlayer {
public:
    /// On any client that shows a match.
    RandomPlayer(client::Injector& client, std::uint64_t seed) : client_(client), random_(seed) {}
    RandomPlayer(client::HeadlessMatch& match, std::uint64_t seed)
        : RandomPlayer(match.injector, seed) {}

    /// Something that looks possible; null when nothing comes to mind.
    client::Action wish(const std::string& player) {
        get<client::Seat>().player = player;
        // Whatever comes to hand: a piece of the board, or a card.
        const client::Pieces& pieces = match().boardObjects();
        const auto cards = match().getSpells(player);
        std::vector<std::size_t> places(pieces.size() + cards.size());
        std::iota(places.begin(), places.end(), std::size_t{0});
        while (!places.empty()) {
            const auto taken = places.begin() + std::ptrdiff_t(random_.below(places.size()));
            const std::size_t place = *taken;
            places.erase(taken);
            const client::Action action = place < pieces.size()
                                              ? useOf(pieces[place], player)
                                              : useOf(cards[place - pieces.size()], player);
            if (action) return action;
        }
        return nullptr;
    }
    /// What a server deals for a turn.
    json::object chance() {
        json::array pieces, places;
        client::Pieces board = match().getCombatObjects();
        while (!board.empty()) {
            const auto taken = board.begin() + std::ptrdiff_t(random_.below(board.size()));
            pieces.emplace_back((*taken)->id());
            board.erase(taken);
        }
        for (int i = 0; i < 20; ++i) places.emplace_back(1 + random_.below(9));
        return {{"randomTargets", pieces}, {"randomEnemyList", pieces}, {"randomCardList", places}};
    }

private:
    template <class Class>
    Class& get() {
        return client_.get<Class>();
    }
    client::MatchModel& match() { return get<client::MatchModel>(); }

    template <class Value>
    Value pick(const std::vector<Value>& values) {
        return values[random_.below(values.size())];
    }

    client::Action useOf(const client::HandCard& card, const std::string& player) {
        const std::string aim = aimOf(card, player);
        if (aim.empty()) return nullptr;
        const auto cast = std::make_shared<client::SpellAction>(player, card->name, aim, card);
        pay(*cast);
        return cast;
    }

    client::Action useOf(const client::Piece& piece, const std::string& player) {
        if (piece->owner() != player || piece->isDead()) return nullptr;
        std::vector<client::Action> wishes;
        think(piece, wishes);
        return wishes.empty() ? nullptr : pick(wishes);
    }

    void think(const client::Piece& piece, std::vector<client::Action>& wishes) {
        const auto map = get<client::Pathing>().getValidMovement(piece);
        if (const auto tiles = map.getTiles(); !tiles.empty()) {
            const client::Tile end = pick(tiles);
            wishes.push_back(std::make_shared<client::MovementAction>(piece->owner(), piece->id(),
                                                                      map.getPath(end.x, end.y)));
        }
        auto targets = get<client::AttackTargetStrategy>().all(piece);
        std::ranges::copy(get<client::HealTargetStrategy>().all(piece),
                          std::back_inserter(targets));
        const client::Piece prey = pick(match().boardObjects());
        if (auto both = get<client::CreateCombinedMoveAndAttack>().getAction(piece, map, prey)) {
            wishes.push_back(std::move(both));
        }
        for (const client::Piece& target : targets) {
            wishes.push_back(
                std::make_shared<client::AttackAction>(piece->owner(), piece->id(), target->id()));
        }
    }

    std::string aimOf(const client::HandCard& card, const std::string& player) {
        const auto& strategy = get<client::SpellTargetStrategy>();
        const client::SpellTargetInfo& info = strategy.getTargetInfo(card->name);
        if (info.type == client::SpellTargetInfo::TYPE_IMMEDIATE) return "16.5,12.5";
        if (info.type == client::SpellTargetInfo::TYPE_AREA) {
            client::TileList tiles;
            strategy.getAreaTargets(card->name, player).forEachTrue([&](int x, int y) {
                tiles.push_back({x, y});
            });
            if (tiles.empty()) return {};
            const client::Tile tile = pick(tiles);
            return std::to_string(tile.x) + "," + std::to_string(tile.y);
        }
        const client::Pieces pieces = strategy.getSpellTargets(card->name, card, player);
        return pieces.empty() ? std::string() : pick(pieces)->id();
    }

    /// With another card, if this one asks for it.
    void pay(client::SpellAction& cast) {
        const std::string& version = match().currentVersion();
        const auto* spell = get<client::SpellModel>().getSpell(cast.spell, version);
        if (!spell || spell->discard == 0) return;
        const client::HandCard price = pick(match().getSpells(cast.owner));
        cast.spellData.discard = {{.id = price->id, .name = price->name}};
    }

    client::Injector& client_;
    platform::Random random_;
};

}  // namespace test
