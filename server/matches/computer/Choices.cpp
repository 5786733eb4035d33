#include "server/matches/computer/Choices.h"

#include <fmt/format.h>

#include <algorithm>

#include "rules/play/HeadlessMatch.h"
#include "rules/play/casting/AllowSpellStrategy.h"
#include "rules/play/combat/AttackTargetStrategy.h"
#include "rules/play/combat/HealTargetStrategy.h"
#include "rules/play/movement/Pathing.h"
#include "rules/play/orders/CreateCombinedMoveAndAttack.h"
#include "rules/play/orders/GameActionAuthorizer.h"
#include "rules/play/targets/SpellTargetStrategy.h"
#include "rules/state/actions/BoardActions.h"
#include "rules/state/actions/SpellAction.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace server {

using quill::HandCard;
using quill::Piece;
using quill::Pieces;
using quill::Tile;

quill::Action Choice::order(const std::string& player) const {
    if (!card.empty()) {
        auto cast = std::make_shared<quill::SpellAction>(player, card, target);
        cast->cardId = cardId;
        cast->spellData.discard = price;
        return cast;
    }
    if (target.empty()) return std::make_shared<quill::MovementAction>(player, piece, path);
    if (path.empty()) return std::make_shared<quill::AttackAction>(player, piece, target);
    return std::make_shared<quill::MoveAndAttackAction>(player, piece, path, target);
}

bool Choice::hasPlace() const {
    return card.empty() ? !path.empty() : target.find(',') != target.npos;
}

std::string Choice::deed() const {
    return card.empty() ? piece + ' ' + target : std::to_string(cardId);
}

std::string Choice::name() const {
    if (!card.empty()) return deed() + '@' + target;
    return path.empty() ? deed() : fmt::format("{}@{},{}", deed(), path.back().x, path.back().y);
}

std::vector<Choice> Choices::of(const std::string& player) const {
    std::vector<Choice> choices;
    match_.sit(player);
    for (const Piece& piece : match_.match().getCombatObjects()) {
        if (piece->owner() == player && !piece->isDead()) addOrders(piece, choices);
    }
    std::vector<std::string> seen;
    for (const HandCard& card : match_.match().getSpells(player)) {
        // Two equal cards are one choice.
        if (card->mods.empty() && std::ranges::find(seen, card->name) != seen.end()) continue;
        if (card->mods.empty()) seen.push_back(card->name);
        addCasts(card, player, choices);
    }
    return choices;
}

std::vector<Choice> Choices::attacksOf(const std::string& player, std::string_view id) const {
    std::vector<Choice> choices;
    match_.sit(player);
    const Piece piece = match_.match().getExistingCombatObject(id);
    if (!piece || piece->isDead()) return choices;
    const auto& authorizer = match_.get<quill::GameActionAuthorizer>();
    if (!authorizer.canUseAction(piece)) return choices;
    addTargets(piece, choices);
    if (!authorizer.canMove(piece)) return choices;
    const auto map = match_.get<quill::Pathing>().getValidMovement(piece);
    const auto& both = match_.get<quill::CreateCombinedMoveAndAttack>();
    for (const Piece& target : match_.match().getCombatObjects()) {
        if (const auto attack = both.getAction(piece, map, target)) {
            choices.push_back(
                {.piece = piece->id(), .path = attack->getPath(), .target = target->id()});
        }
    }
    return choices;
}

void Choices::addTargets(const Piece& piece, std::vector<Choice>& choices) const {
    Pieces targets = match_.get<quill::AttackTargetStrategy>().all(piece);
    std::ranges::copy(match_.get<quill::HealTargetStrategy>().all(piece),
                      std::back_inserter(targets));
    for (const Piece& target : targets) {
        choices.push_back({.piece = piece->id(), .target = target->id()});
    }
}

void Choices::addOrders(const Piece& piece, std::vector<Choice>& choices) const {
    const auto& authorizer = match_.get<quill::GameActionAuthorizer>();
    const bool canMove = authorizer.canMove(piece);
    const bool canAct = authorizer.canUseAction(piece);
    if (canAct) addTargets(piece, choices);
    if (!canMove) return;
    const auto map = match_.get<quill::Pathing>().getValidMovement(piece);
    for (const Tile& tile : map.getTiles()) {
        choices.push_back({.piece = piece->id(), .path = map.getPath(tile.x, tile.y)});
    }
    if (!canAct) return;
    const auto& both = match_.get<quill::CreateCombinedMoveAndAttack>();
    for (const Piece& target : match_.match().getCombatObjects()) {
        for (const Tile& tile : both.getTiles(piece, map, target)) {
            choices.push_back({.piece = piece->id(),
                               .path = map.getPath(tile.x, tile.y),
                               .target = target->id()});
        }
    }
}

void Choices::addCasts(const HandCard& card, const std::string& player,
                       std::vector<Choice>& choices) const {
    const auto& allow = match_.get<quill::AllowSpellStrategy>();
    if (allow.check(card)) return;
    Choice choice{.cardId = card->id, .card = card->name};
    if (!addPrice(card, player, choice)) return;
    for (std::string& aim : aims(card, player)) {
        choice.target = std::move(aim);
        choices.push_back(choice);
    }
}

std::vector<std::string> Choices::aims(const HandCard& card, const std::string& player) const {
    const auto& strategy = match_.get<quill::SpellTargetStrategy>();
    const quill::SpellTargetInfo& info = strategy.getTargetInfo(card->name);
    if (info.type == quill::SpellTargetInfo::TYPE_IMMEDIATE) return {"16.5,12.5"};
    std::vector<std::string> aims;
    if (info.type == quill::SpellTargetInfo::TYPE_AREA) {
        strategy.getAreaTargets(card->name, player).forEachTrue([&](int x, int y) {
            aims.push_back(fmt::format("{},{}", x, y));
        });
    } else {
        for (const Piece& piece : strategy.getSpellTargets(card->name, card, player)) {
            aims.push_back(piece->id());
        }
    }
    return aims;
}

bool Choices::addPrice(const HandCard& card, const std::string& player, Choice& choice) const {
    const auto& content = match_.get<quill::MatchContent>();
    const quill::Spell* row = content.card(card->name);
    if (!row) return false;
    if (row->discard == 0) return true;
    auto others = match_.match().getSpells(player);
    std::erase(others, card);
    const auto cost = [&](const HandCard& other) {
        const quill::Spell* spell = content.card(other->name);
        return spell ? spell->cost : 0;
    };
    const auto cheapest = std::ranges::min_element(others, {}, cost);
    if (cheapest == others.end()) return false;
    choice.price = {{.id = (*cheapest)->id, .name = (*cheapest)->name}};
    return true;
}

}  // namespace server
