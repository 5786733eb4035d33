#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "base/PackagedTable.h"
#include "platform/data/Geometry.h"

namespace quill {

/// An animation that plays once: frames of a sheet, or a skeleton's clip.
struct AnimationData {
    static constexpr const char* ELEMENT = "Animation";

    std::string name;
    std::string sheet;
    std::string asset;
    std::string boneAnimation;
    std::string boneAnimationKey;
    // Instead of those above for foil cards; what is empty stays as it is.
    std::string foilSheet;
    std::string foilAsset;
    std::string foilBoneAnimation;
    std::string foilBoneAnimationKey;
    std::string sound;
    std::int32_t continueTime = 0;  // milliseconds until others may go on; 0: at the end
    double scale = 1;
};
BOOST_DESCRIBE_STRUCT(AnimationData, (),
                      (name, sheet, asset, boneAnimation, boneAnimationKey, foilSheet, foilAsset,
                       foilBoneAnimation, foilBoneAnimationKey, sound, continueTime, scale))

/// The packaged table of animations, named by other tables and by the rules.
class AnimationRepository : public PackagedTable<AnimationData> {};

/// The icon by which a piece shows an effect.
struct EffectIconData {
    static constexpr const char* ELEMENT = "Effect";

    std::string name;
    std::string sheet;
    std::string asset;
    double offsetX = 0;  // design points
    bool tooltipOnly = false;
    bool noTooltip = false;
    bool isSecret = false;  // only the piece's owner sees it
};
BOOST_DESCRIBE_STRUCT(EffectIconData, (),
                      (name, sheet, asset, offsetX, tooltipOnly, noTooltip, isSecret))

/// The packaged table of the icons of effects.
class EffectIconRepository : public PackagedTable<EffectIconData> {
public:
    const EffectIconData* get(std::string_view effect) const { return getData(effect); }
};

/// What an effect, or the glow of a foil piece, shows on the piece.
struct EffectSpriteData {
    static constexpr const char* ELEMENT = "Effect";

    std::string name;
    std::string sheet;
    std::string asset;
    std::string boneAnimation;  // instead of the sheet
    bool behind = false;
    double scale = 1;
};
BOOST_DESCRIBE_STRUCT(EffectSpriteData, (), (name, sheet, asset, boneAnimation, behind, scale))

/// The packaged table of what effects show on pieces.
class EffectSpriteRepository : public PackagedTable<EffectSpriteData> {};

/// The pictures of the shadows on a map.
struct MapSpriteData {
    static constexpr const char* ELEMENT = "Object";

    std::string name;
    std::string shadow;         // under pieces
    std::string deckShadowKey;  // under the deck, where it differs
};
BOOST_DESCRIBE_STRUCT(MapSpriteData, (), (name, shadow, deckShadowKey))

/// The packaged table of the maps' shadows.
class MapSpritesRepository : public PackagedTable<MapSpriteData> {
public:
    const MapSpriteData* get(std::string_view map) const { return getData(map); }
};

/// A flag that only the word "true" sets.
struct SetByWord {
    bool isSet = false;
    operator bool() const { return isSet; }
};
inline void readAttribute(std::string_view text, SetByWord& field) { field.isSet = text == "true"; }

/// What a piece shoots, and how it flies.
struct ProjectileMetadata {
    static constexpr const char* ELEMENT = "Unit";

    std::string name;
    std::int32_t delay = 0;  // milliseconds from the attack's start
    platform::Point offset;  // of its start, in design points from a shooter that looks right
    std::string boltSheet;
    std::string boltKey;
    std::string boltBone;  // a skeleton instead of the sheet
    double boltScale = 0;  // 0: as it is
    double boltSpeed = 0;
    std::string attackImpactAnimation;
    std::string counterImpactAnimation;
    SetByWord rotateImpact;
    std::string handler = "StandardProjectile";
};
BOOST_DESCRIBE_STRUCT(ProjectileMetadata, (),
                      (name, delay, offset, boltSheet, boltKey, boltBone, boltScale, boltSpeed,
                       attackImpactAnimation, counterImpactAnimation, rotateImpact, handler))

/// The packaged table of projectiles; only pieces with a row shoot.
class ProjectileMetadataRepository : public PackagedTable<ProjectileMetadata> {};

}  // namespace quill
