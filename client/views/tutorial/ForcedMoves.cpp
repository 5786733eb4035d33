#include "client/views/tutorial/ForcedMoves.h"

#include <algorithm>

#include "client/views/cards/CardSprite.h"
#include "client/views/hand/CardsHudView.h"
#include "client/views/match/TooltipView.h"
#include "client/views/sides/FindHud.h"
#include "rules/play/movement/Pathing.h"
#include "rules/play/orders/CreateCombinedMoveAndAttack.h"
#include "rules/play/orders/GameActionAuthorizer.h"
#include "rules/play/targets/SpellTargetStrategy.h"
#include "rules/play/tutorial/NuxEvent.h"
#include "rules/play/tutorial/NuxRestrict.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/MapObjectIndex.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/pieces/ICombatObjectInstance.h"
#include "rules/state/pieces/RangeStrategy.h"

namespace quill {

namespace {

template <class Wanted>
std::vector<std::shared_ptr<platform::DisplayObject>> playableCards(NuxCommand& step,
                                                                    Wanted isWanted) {
    const auto hand = step.places->hand();
    if (!hand) return {};
    auto cards = hand->playableCards();
    std::erase_if(
        cards, [&](const auto& card) { return !isWanted(static_cast<const CardSprite&>(*card)); });
    return cards;
}

bool hasUnitToPlay(NuxCommand& step) {
    const auto isUnit = [&step](const CardSprite& card) {
        const Spell* spell = step.get<MatchContent>().card(card.spellName);
        return spell && !spell->unitOrBuildingDisplay.empty();
    };
    return !playableCards(step, isUnit).empty();
}

}  // namespace

bool canStrike(NuxCommand& step, const Piece& unit, const Piece& enemy) {
    if (step.get<GameActionAuthorizer>().canBeActionTarget(unit, enemy)) return true;
    const auto walks = step.get<Pathing>().getValidMovement(unit);
    return step.get<CreateCombinedMoveAndAttack>().getAction(unit, walks, enemy) != nullptr;
}

std::vector<std::shared_ptr<platform::DisplayObject>> cardsAgainst(NuxCommand& step,
                                                                   const Piece& piece) {
    return playableCards(step, [&](const CardSprite& card) {
        const auto& targets = step.get<SpellTargetStrategy>();
        const Pieces aims = targets.getSpellTargets(card.spellName, card.playerSpell,
                                                    step.get<CurrentPlayer>().id());
        return std::ranges::count(aims, piece) > 0;
    });
}

Piece findPrey(NuxCommand& step, const Piece& unit) {
    for (const Piece& enemy : step.units(false)) {
        if (canStrike(step, unit, enemy)) return enemy;
    }
    return nullptr;
}

Piece findFighter(NuxCommand& step) {
    for (const Piece& unit : step.units(true)) {
        if (findPrey(step, unit)) return unit;
    }
    return nullptr;
}

Chain<Piece> placeUnit(NuxCommand& step, Tile tile, const char* text) {
    auto& restrict = step.get<NuxRestrict>();
    const auto canPlay = [&step, tile] {
        return hasUnitToPlay(step) && !step.get<MapObjectIndex>().isOccupied(tile.x, tile.y);
    };
    if (!canPlay()) co_return nullptr;
    restrict.forceSpawnPoint = tile;
    step.say(text, step.places->tile(tile));
    const bool isPlaced = co_await step.heardWhile(canPlay, {NuxEvent::UNIT_PLACED});
    restrict.forceSpawnPoint = std::nullopt;
    step.hush();
    co_return isPlaced ? step.get<MapObjectIndex>().getOccupant(tile.x, tile.y) : nullptr;
}

Chain<> sendUnit(NuxCommand& step, Piece unit, Tile goal, const char* text) {
    const auto walks = [&step, unit] {
        return step.get<Pathing>().getValidMovement(unit).getTiles();
    };
    const auto canWalk = [&] {
        return unit && !unit->isDead() && step.get<GameActionAuthorizer>().canMove(unit);
    };
    const TileList tiles = canWalk() ? walks() : TileList();
    if (tiles.empty()) co_return;
    const Tile nearest = *std::ranges::min_element(tiles, {}, [goal](Tile tile) {
        return RangeStrategy::getRangeDistanceByPoints(tile, goal);
    });
    auto& restrict = step.get<NuxRestrict>();
    restrict.forceMove = nearest;
    NuxTarget target = step.places->tile(nearest);
    target.lit.pieces = {unit};
    step.say(text, target);
    co_await step.heardWhile(canWalk, {NuxEvent::ANY_UNIT_MOVED});
    restrict.forceMove = std::nullopt;
    step.hush();
}

Chain<> strikeCastle(NuxCommand& step, int times, const char* text) {
    const Piece castle = step.enemyCastle();
    const auto canReach = [&step, castle] {
        return std::ranges::any_of(
            step.units(true), [&](const Piece& unit) { return canStrike(step, unit, castle); });
    };
    if (!castle || !canReach()) co_return;
    auto& restrict = step.get<NuxRestrict>();
    restrict.forceAttackTarget = castle;
    NuxTarget target = step.places->piece(castle, Dock::BOTTOM_RIGHT, 0.5);
    for (const Piece& unit : step.units(true)) target.lit.pieces.push_back(unit);
    step.say(text, target);
    while (times-- > 0 && co_await step.heardWhile(canReach, {NuxEvent::ATTACKED})) {
    }
    restrict.forceAttackTarget = nullptr;
    step.hush();
}

Chain<> explainPiece(NuxCommand& step, NuxTarget piece) {
    constexpr Pause BREATH{0.5};
    step.say(step.isPC() ? "nux.warlock.viewTooltip.pc" : "nux.warlock.viewTooltip", piece);
    co_await step.heard({TooltipView::SHOWN, NuxTrigger::tap()});
    step.hush();
    co_await BREATH;
    const auto tooltip = findHud<TooltipView>(step.get<ViewController>());
    const auto card = tooltip ? tooltip->getTooltipCard() : nullptr;
    if (card && card->visible()) {
        step.say("nux.warlock.sorcererCard", step.places->part(card, Dock::CENTER_RIGHT));
        co_await step.tap();
    }
    step.complete("WarlockTooltip2");
    step.send(TooltipView::COMPLETE);
}

}  // namespace quill
