/*
 * Collects the sheets, skeletons and sounds that a piece can call for, either from an instance or
 * from a name and a color. Both ways start with the piece's own picture and then share addActions,
 * which adds projectile, sounds, aura and foil effect; an instance also brings its current
 * effects. Names go into the list even when a table leaves them empty, and are sorted out when the
 * list is loaded.
 */
#include "client/core/loading/MapObjectAssetsStrategy.h"

#include "client/core/loading/AnimationAssets.h"
#include "client/core/looks/GraphicSourceStrategy.h"
#include "client/core/looks/LookTables.h"
#include "client/core/looks/ObjectSoundRepository.h"
#include "client/core/looks/SpriteAssetStrategy.h"
#include "rules/play/effects/EffectsProvider.h"
#include "rules/state/match/CombatObjectModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"
#include "rules/state/pieces/Unit.h"

namespace quill {

INJECTABLE(MapObjectAssetsStrategy)

AssetList MapObjectAssetsStrategy::getFromInstance(const Piece& piece) const {
    AssetList list;
    list.sheets.insert(pictures_->getSheet(piece));
    list.skeletons.insert(pictures_->getBone(piece));
    addActions(piece->name(), piece->isFoil, list);
    for (const std::string& effect : effects_->getAllInclusive(piece))
        animations_->addEffectSprite(effect, list);
    return list;
}

AssetList MapObjectAssetsStrategy::getForObject(std::string_view name, bool isFoil,
                                                std::string_view color) const {
    AssetList list;
    list.sheets.insert(pictures_->getSheetForTemplate(name, color));
    list.skeletons.insert(pictures_->getBoneForTemplate(name, color));
    addActions(name, isFoil, list);
    return list;
}

/// All that the piece may do by itself.
void MapObjectAssetsStrategy::addActions(std::string_view name, bool isFoil,
                                         AssetList& list) const {
    // Projectile and sound rows go by the look, which may differ from the name. The definition and
    // the foil effect are found by the name itself.
    const std::string look = graphics_->getByName(name);
    addProjectile(look, isFoil, list);
    addSounds(look, list);
    const ICombatObject* piece = definitions_->getCombatObject(name);
    if (piece) addUsualSounds(*piece, sounds_->getSoundData(look), list);
    // The cast gives null for a null piece as well as for one that is not a unit, so no further
    // check is needed.
    if (const auto* unit = dynamic_cast<const Unit*>(piece))
        animations_->addEffectSprite(unit->aura_graphic, list);
    if (isFoil) animations_->addEffectSprite(graphics_->getFoilEffectByName(name), list);
}

void MapObjectAssetsStrategy::addSounds(std::string_view look, AssetList& list) const {
    const ObjectSoundData& row = sounds_->getSoundData(look);
    list.sounds.insert({row.attackStart, row.summon, row.heal, row.healImpact, row.meleeImpact,
                        row.meleeImpactArmor, row.meleeImpactCounter, row.meleeImpactCounterArmor});
    // This word marks a way of moving and is not listed as a sound of its own.
    if (row.move != "FOOTSTEP") list.sounds.insert(row.move);
}

/// Those that no table needs to name.
void MapObjectAssetsStrategy::addUsualSounds(const ICombatObject& piece, const ObjectSoundData& row,
                                             AssetList& list) {
    // A unit's override comes before the built name. Otherwise a piece with no attackStart and
    // damage of 0 + 2 gets "attack_" and its name, while one with 0 + 0 gets none.
    const auto* unit = dynamic_cast<const Unit*>(&piece);
    if (unit && !unit->sound_override.empty())
        list.sounds.insert(unit->sound_override);
    else if (row.attackStart.empty() && piece.physical_damage + piece.magic_damage > 0)
        list.sounds.insert("attack_" + piece.name);
    // Built from the piece's name, although the row was found by its look.
    if (unit && row.summon.empty()) list.sounds.insert("summon_" + piece.name);
}

void MapObjectAssetsStrategy::addProjectile(std::string_view look, bool isFoil,
                                            AssetList& list) const {
    const ProjectileMetadata* row = projectiles_->getData(look);
    // A look without a row has no projectile, and so no impact animations to list either.
    if (!row) return;
    list.sheets.insert(row->boltSheet);
    list.skeletons.insert(row->boltBone);
    animations_->addAnimation(row->attackImpactAnimation, isFoil, list);
    animations_->addAnimation(row->counterImpactAnimation, isFoil, list);
}

}  // namespace quill
