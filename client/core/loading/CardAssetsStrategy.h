#pragma once

#include <cstdint>
#include <functional>
#include <string_view>

#include "base/Inject.h"
#include "client/core/loading/AssetList.h"

namespace quill {

class AnimationAssets;
class MapObjectAssetsStrategy;
class MatchContent;
class MatchModel;
class Spell;
class SpellComponent;
class SpellSpriteRepository;

/// Which files are needed to show a card and all that it does.
class CardAssetsStrategy {
public:
    /// Empty for a name that no card has.
    AssetList getForUser(std::string_view card, std::string_view owner) const;

private:
    /// Who a card belongs to decides how it looks.
    struct Look {
        bool isFoil;
        std::string color;
    };
    using Visit = std::function<void(const SpellComponent& component)>;

    /// Visits what the card does, after adding the animation of that.
    void addAnimations(const Spell& card, const Look& look, AssetList& list,
                       const Visit& visit = {}) const;
    void addComponent(const Spell& card, const SpellComponent& component, const Look& look,
                      AssetList& list) const;
    std::string newcomerOf(const Spell& card, const SpellComponent& component) const;
    void addEffect(std::string_view name, const Look& look, AssetList& list) const;

    Inject<AnimationAssets> animations_;
    Inject<SpellSpriteRepository> cardAnimations_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
    Inject<MapObjectAssetsStrategy> pieces_;
};

}  // namespace quill
