#pragma once

#include <string_view>

#include "base/Inject.h"

namespace quill {

class AnimationRepository;
class EffectSpriteRepository;
struct AssetList;

/// What the packaged tables of animations need. A name without a row needs nothing.
class AnimationAssets {
public:
    void addAnimation(std::string_view name, bool isFoil, AssetList& list) const;
    /// What an effect, an aura or the glow of a foil shows on its piece.
    void addEffectSprite(std::string_view name, AssetList& list) const;

private:
    Inject<AnimationRepository> animations_;
    Inject<EffectSpriteRepository> effects_;
};

}  // namespace quill
