#include "client/core/controls/SpellDropStrategy.h"

#include <fmt/core.h>

#include <optional>

#include "rules/play/casting/AllowSpellStrategy.h"
#include "rules/play/orders/GameActionAuthorizer.h"
#include "rules/play/targets/SpellTargetStrategy.h"
#include "rules/play/targets/ValidPositionStrategy.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/MapDimensionsStrategy.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(SpellDropStrategy)

std::string SpellDropStrategy::getTarget(const HandCard& card, Tile tile) const {
    if (!positions_->inBounds(tile.x, tile.y) || !authorizer_->canUseSpell(card)) return {};
    const SpellTargetInfo& info = targets_->getTargetInfo(card->name);
    if (info.type == SpellTargetInfo::TYPE_AREA) return getTile(card, info, tile);
    if (info.isCombatTargetType()) return getPiece(card, tile);
    const platform::Point centre = dimensions_->getMapCenter();
    return fmt::format("{},{}", centre.x, centre.y);
}

Refusal SpellDropStrategy::getRefusal(const HandCard& card, Tile tile) const {
    const bool isNow = positions_->inBounds(tile.x, tile.y) && authorizer_->canSelectSpell();
    return isNow ? allow_->check(card).value_or(Refusal::WRONG_TARGET) : Refusal::NOT_NOW;
}

/// The tile itself or the nearest one that will do. Who points far beside all of them wants the
/// card back.
std::string SpellDropStrategy::getTile(const HandCard& card, const SpellTargetInfo& info,
                                       Tile dropped) const {
    constexpr std::int32_t FARTHEST = 2;  // squared: any neighbour
    const auto name = [](Tile tile) { return fmt::format("{},{}", tile.x, tile.y); };
    if (info.value == "force_center") {
        return name(dimensions_->getCenterTile());
    }
    std::optional<Tile> nearest;
    const auto distance = [&](Tile tile) {
        const std::int32_t x = tile.x - dropped.x, y = tile.y - dropped.y;
        return x * x + y * y;
    };
    targets_->getAreaTargets(card->name, player_->id())
        .forEachTrue([&](std::int32_t x, std::int32_t y) {
            const Tile tile{x, y};
            if (!nearest || distance(tile) < distance(*nearest)) nearest = tile;
        });
    return nearest && distance(*nearest) <= FARTHEST ? name(*nearest) : std::string();
}

std::string SpellDropStrategy::getPiece(const HandCard& card, Tile tile) const {
    for (const Piece& piece : match_->getCombatObjects()) {
        if (piece->tile() == tile && authorizer_->canUseSpellOnTarget(card->name, card, piece)) {
            return piece->id();
        }
    }
    return {};
}

}  // namespace quill
