/*
 * Declares the class that turns a piece into a list of asset names. The two public methods differ
 * in how they find the picture and then share the private ones, which add to the caller's list and
 * leave what is already there.
 */
#pragma once

#include <string_view>

#include "base/Inject.h"
#include "client/core/loading/AssetList.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class AnimationAssets;
class CombatObjectModel;
class EffectsProvider;
class GraphicSourceStrategy;
class ICombatObject;
class ObjectSoundRepository;
class ProjectileMetadataRepository;
class SpriteAssetStrategy;
struct ObjectSoundData;

/// Which files a piece needs, on the board or before it gets there.
class MapObjectAssetsStrategy {
public:
    AssetList getFromInstance(const Piece& piece) const;
    // For a piece that has no instance yet: the color must be given, and no current effects are
    // included.
    AssetList getForObject(std::string_view name, bool isFoil, std::string_view color) const;

private:
    void addActions(std::string_view name, bool isFoil, AssetList& list) const;
    void addSounds(std::string_view look, AssetList& list) const;
    // The row must be the one for this piece's look, since its empty fields decide which names are
    // built.
    static void addUsualSounds(const ICombatObject& piece, const ObjectSoundData& row,
                               AssetList& list);
    void addProjectile(std::string_view look, bool isFoil, AssetList& list) const;

    Inject<AnimationAssets> animations_;
    Inject<CombatObjectModel> definitions_;
    Inject<EffectsProvider> effects_;
    Inject<GraphicSourceStrategy> graphics_;
    Inject<ObjectSoundRepository> sounds_;
    Inject<ProjectileMetadataRepository> projectiles_;
    Inject<SpriteAssetStrategy> pictures_;
};

}  // namespace quill
