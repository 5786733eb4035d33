#pragma once

#include <functional>
#include <memory>
#include <set>
#include <string>
#include <string_view>

#include "base/Inject.h"
#include "platform/events/Lifetime.h"

namespace platform {
class Texture;
}

namespace quill {

class CardModel;
class ImageLoader;
class Spell;
class TextureAtlasLoader;
class UIMap;

/// Finds the clasps of cards, which tell set and rarity: the interface's own, else single files.
class SetIconSpriteManager {
public:
    using Found = std::function<void(const std::shared_ptr<platform::Texture>&)>;
    /// Calls back, perhaps at once, with nothing for a card without a clasp.
    void find(const Spell& card, std::string_view version, const Found& found);

private:
    Inject<CardModel> cards_;
    Inject<ImageLoader> files_;
    Inject<TextureAtlasLoader> sheets_;
    Inject<UIMap> uiMap_;
    platform::Lifetime life_;
    std::set<std::string> missing_;  // files that don't exist
};

}  // namespace quill
