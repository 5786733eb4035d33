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

class BoneAssetLoader;
class CardImageRepository;
class CardModel;
class CardSprite;
class Drawer;
class GetCardInfo;
class ImageLoader;
class LocalizedCMSText;
class MatchModel;
class ObjectSpriteRepository;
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

/// Paints cards: cover, clasp and picture, or one of the three faces that are no cards.
class CardArt {
public:
    void draw(CardSprite& card, const Spell& spell) const;
    /// Nothing for a name that is no face.
    void drawFace(CardSprite& card, const std::string& name) const;

private:
    void drawCover(CardSprite& card, const Spell& spell) const;
    void drawClasp(CardSprite& card, const Spell& spell) const;
    void drawPicture(CardSprite& card) const;
    /// Leaves the cover alone. False when that face is drawn already.
    bool begin(CardSprite& card, std::string_view cover, const std::string& name) const;
    void drawPoints(CardSprite& card, const std::string& name) const;
    void drawCastle(CardSprite& card, const std::string& name) const;

    Inject<BoneAssetLoader> bones_;
    Inject<CardImageRepository> images_;
    Inject<Drawer> drawer_;
    Inject<GetCardInfo> info_;
    Inject<LocalizedCMSText> texts_;
    Inject<MatchModel> match_;
    Inject<ObjectSpriteRepository> sprites_;
    Inject<SetIconSpriteManager> clasps_;
};

}  // namespace quill
