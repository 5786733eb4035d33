#include "client/core/controls/SpellDropStrategy.h"

#include <fmt/core.h>

#include "base/Split.h"
#include "platform/data/Numbers.h"
#include "rules/play/casting/AllowSpellStrategy.h"
#include "rules/play/orders/GameActionAuthorizer.h"
#include "rules/play/targets/SpellTargetStrategy.h"
#include "rules/play/targets/ValidPositionStrategy.h"
#include "rules/state/actions/SpellAction.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/MapDimensionsStrategy.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(SpellDropStrategy)

std::string SpellDropStrategy::getTarget(const HandCard& card, Tile tile) const {
    if (!positions_->inBounds(tile.x, tile.y) || !authorizer_->canUseSpell(card)) return {};
    const SpellTargetInfo& info = targets_->getTargetInfo(card->name);
    if (info.type == SpellTargetInfo::TYPE_AREA) {
        const auto goal = getTile(card, info, tile);
        return goal ? fmt::format("{},{}", goal->x, goal->y) : "";
    }
    if (info.isCombatTargetType()) return getPiece(card, tile);
    const platform::Point centre = dimensions_->getMapCenter();
    return fmt::format("{},{}", centre.x, centre.y);
}

std::optional<SpellDropStrategy::Aim> SpellDropStrategy::getAim(const HandCard& card,
                                                                Tile tile) const {
    const SpellTargetInfo& info = targets_->getTargetInfo(card->name);
    if (info.type == SpellTargetInfo::TYPE_IMMEDIATE || getTarget(card, tile).empty()) return {};
    if (info.type == SpellTargetInfo::TYPE_AREA) {
        const Tile centre = *getTile(card, info, tile);
        return Aim{centre, tilesAround(card, centre)};
    }
    Aim aim{.centre = tile};
    aim.tiles.setFast(true, tile.x, tile.y);
    return aim;
}

BooleanMap2D SpellDropStrategy::tilesAround(const HandCard& card, Tile centre) const {
    BooleanMap2D tiles;
    const Spell* const spell = content_->card(card->name);
    const auto size = split(spell && !spell->target_size.empty() ? spell->target_size : "1x1", 'x');
    const std::int32_t columns = platform::toInt32(platform::toNumber(size.front())) / 2;
    const std::int32_t rows = platform::toInt32(platform::toNumber(size.back())) / 2;
    for (std::int32_t x = centre.x - columns; x <= centre.x + columns; ++x) {
        for (std::int32_t y = centre.y - rows; y <= centre.y + rows; ++y) {
            // Who arrives needs a free tile; others are hit wherever they stand.
            const bool isHit = columns > 0 || Tile{x, y} == centre;
            const bool isFree = positions_->isAppearsValidIgnoringStealth(x, y, player_->id());
            tiles.setIfValid(isHit || isFree, x, y);
        }
    }
    return tiles;
}

std::shared_ptr<SpellAction> SpellDropStrategy::getCast(const HandCard& card, Tile tile) const {
    const std::string target = getTarget(card, tile);
    if (target.empty()) return nullptr;
    return std::make_shared<SpellAction>(player_->id(), card->name, target, card);
}

bool SpellDropStrategy::isNonPositional(const HandCard& card) const {
    return targets_->getTargetInfo(card->name).type == SpellTargetInfo::TYPE_IMMEDIATE;
}

bool SpellDropStrategy::costsCard(const HandCard& card) const {
    return content_->card(card->name)->discard != 0;
}

Refusal SpellDropStrategy::getRefusal(const HandCard& card, Tile tile) const {
    const bool isNow = positions_->inBounds(tile.x, tile.y) && authorizer_->canSelectSpell();
    return isNow ? allow_->check(card).value_or(Refusal::WRONG_TARGET) : Refusal::NOT_NOW;
}

/// The tile itself or the nearest one that will do. Who points far beside all of them wants the
/// card back.
std::optional<Tile> SpellDropStrategy::getTile(const HandCard& card, const SpellTargetInfo& info,
                                               Tile dropped) const {
    constexpr std::int32_t FARTHEST = 2;  // squared: any neighbour
    if (info.value == "force_center") return dimensions_->getCenterTile();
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
    return nearest && distance(*nearest) <= FARTHEST ? nearest : std::nullopt;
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
