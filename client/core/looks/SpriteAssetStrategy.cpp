#include "client/core/looks/SpriteAssetStrategy.h"

#include "client/core/looks/GraphicSourceStrategy.h"
#include "client/core/looks/ObjectSpriteRepository.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(SpriteAssetStrategy)

std::string SpriteAssetStrategy::getCastleSuffix(std::string_view owner,
                                                 const Piece& castle) const {
    if (castle && castle->isDead()) return "neutral";
    return match_->getCastleNameOrNeutral(owner);
}

std::string SpriteAssetStrategy::lookUpName(const Piece& piece) const {
    if (piece->name() != "castle") return graphics_->getForInstance(piece);
    return piece->isDead() ? "castle-rubble" : "castle-" + getCastleSuffix(piece->owner(), piece);
}

std::string SpriteAssetStrategy::getSheet(const Piece& piece) const {
    return getSheetForTemplate(lookUpName(piece), match_->getMapObjectColor(piece));
}

std::string SpriteAssetStrategy::getBone(const Piece& piece) const {
    return getBoneForTemplate(lookUpName(piece), match_->getMapObjectColor(piece));
}

std::string SpriteAssetStrategy::getSheetForTemplate(std::string_view name,
                                                     std::string_view color) const {
    const auto* sprite = sprites_->getSprite(graphics_->getByName(name), color);
    return sprite && sprite->boneAnimation.empty() ? sprite->sheet : "";
}

std::string SpriteAssetStrategy::getBoneForTemplate(std::string_view name,
                                                    std::string_view color) const {
    const std::string look = graphics_->getByName(name);
    const auto* sprite = sprites_->getSprite(look, color);
    if (sprite) return sprite->boneAnimation;
    if (name == "tutorial_filler") return "";
    return "unit-" + look + "-" + std::string(color);
}

std::string SpriteAssetStrategy::getKey(const Piece& piece, std::string_view action) const {
    const std::string color = match_->getMapObjectColor(piece);
    const auto* sprite = sprites_->getSprite(lookUpName(piece), color);
    if (!sprite) return "PrototypeUnit." + color;
    if (!isSheet(piece)) return sprite->asset + "." + color;
    const std::string standing = sprite->asset + "-" + color;
    return piece->isBuilding() && action != "attack" ? standing
                                                     : standing + "-" + std::string(action);
}

BoneSwapList SpriteAssetStrategy::getBoneSwapList(const Piece& piece) const {
    BoneSwapList swaps;
    const auto* rows = sprites_->getColors(lookUpName(piece));
    if (!rows) return swaps;
    for (const ObjectSpriteData& row : *rows) {
        swaps.push_back({row.colorSwap, row.colorPrefix + match_->getMapObjectColor(piece)});
    }
    return swaps;
}

std::string SpriteAssetStrategy::getAssetComparisonRef(const Piece& piece) const {
    const std::string sheet = getSheet(piece);
    return sheet.empty() ? getBone(piece) + match_->getMapObjectColor(piece)
                         : sheet + getKey(piece, "idle");
}

}  // namespace quill
