#include "client/views/cards/CardArt.h"

#include "client/core/cards/CardImageRepository.h"
#include "client/core/cards/CardModel.h"
#include "client/core/content/LocalizedCMSText.h"
#include "client/core/looks/ObjectSpriteRepository.h"
#include "client/core/looks/UIMap.h"
#include "client/framework/assets/BoneAssetLoader.h"
#include "client/framework/assets/ImageLoader.h"
#include "client/framework/assets/TextureAtlasLoader.h"
#include "client/views/cards/CardSprite.h"
#include "client/views/cards/DrawCard.h"
#include "rules/state/cards/GetCardInfo.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/match/MatchModel.h"

namespace quill {

INJECTABLE(CardArt)
INJECTABLE(SetIconSpriteManager)

void SetIconSpriteManager::find(const Spell& card, std::string_view version, const Found& found) {
    const Card* entry = cards_->get(card.name, version);
    if (!entry || (entry->set.empty() && card.category == "starter")) return found(nullptr);
    const std::string name = (entry->set.empty() ? "badge" : entry->set) + "_" + card.category;
    if (const ImageTemplate* image = uiMap_->getImage("cardSet_" + name)) {
        return found(sheets_->getTexture(image->sheet, image->assetName));
    }
    const std::string path = "set_icons/" + name + ".png";
    if (missing_.contains(path)) return found(nullptr);
    files_->preloadPermanent(path, life_.guard([this, path, found] {
        if (!files_->has(path)) missing_.insert(path);
        found(files_->get(path));
    }));
}

void CardArt::draw(CardSprite& card, const Spell& spell) const {
    drawCover(card, spell);
    drawClasp(card, spell);
    drawPicture(card);
}

void CardArt::drawCover(CardSprite& card, const Spell& spell) const {
    const bool isFoil = GetCardInfo::isShinyFromName(spell.name);
    const std::string team = spell.team.empty() ? "neutral" : spell.team;
    card.updateBackground(drawer_->image("card_" + team + (isFoil ? "_shiny" : "")));
    card.updateFrames(isFoil ? drawer_->image("card_frame_foil") : nullptr);
}

void CardArt::drawClasp(CardSprite& card, const Spell& spell) const {
    card.setExpansionIcon(nullptr);
    const auto shown = std::static_pointer_cast<CardSprite>(card.shared_from_this());
    const bool isLarge = spell.category != "common" && spell.category != "starter";
    clasps_->find(spell, card.version,
                  [shown, isLarge, name = card.spellName](const auto& texture) {
                      constexpr double SCALE = 0.77;
                      if (!texture || shown->spellName != name) return;
                      const auto clasp = std::make_shared<platform::Image>(texture);
                      clasp->setScale(SCALE);
                      shown->setExpansionIcon(clasp, isLarge);
                  });
}

void CardArt::drawPicture(CardSprite& card) const {
    const std::string name = info_->getImageFromName(card.spellName, card.version);
    card.pendingImage(name);
    const auto shown = std::static_pointer_cast<CardSprite>(card.shared_from_this());
    images_->loadTexture(name, [&images = *images_, shown, name] {
        const auto picture = std::make_shared<platform::Image>(images.findTexture(name));
        picture->setWidth(CardSprite::PICTURE_WIDTH);
        picture->setHeight(CardSprite::PICTURE_HEIGHT);
        shown->setPic(picture, name);
    });
}

// --- Faces that are no cards

void CardArt::drawFace(CardSprite& card, const std::string& name) const {
    if (name == DrawCard::TRAP) {
        const bool isRed = match_->getOwnerColor(card.owner) == "red";
        begin(card, isRed ? "cardBack_red" : "cardBack_blue", name);
    }
    if (name.starts_with(DrawCard::CASTLE)) drawCastle(card, name);
    if (name.starts_with(DrawCard::POINTS)) drawPoints(card, name);
}

bool CardArt::begin(CardSprite& card, std::string_view cover, const std::string& name) const {
    card.updateBackground(drawer_->image(cover));
    if (card.lootId == name) return false;
    card.lootId = card.spellName = name;
    card.updateTitle("");
    card.updateType("");
    card.updateDescription("");
    card.hidePrice();
    card.hidePic();
    card.setExpansionIcon(nullptr);
    card.updateFrames(nullptr);
    card.showPiece({});
    card.loot().removeChildren(true);
    return true;
}

void CardArt::drawPoints(CardSprite& card, const std::string& name) const {
    if (!begin(card, "cp_card", name)) return;
    const std::size_t begin = name.find('|') + 1;
    const std::string amount = name.substr(begin, name.find('|', begin) - begin);
    card.loot().addText(amount, 0, 286, {.size = 70, .width = 443});
}

void CardArt::drawCastle(CardSprite& card, const std::string& name) const {
    if (!begin(card, "castle_card", name)) return;
    const std::string castle = name.substr(DrawCard::CASTLE.size());
    const std::string bones = sprites_->getSprite("castle-" + castle, "blue")->boneAnimation;
    const auto shown = std::static_pointer_cast<CardSprite>(card.shared_from_this());
    const std::string title = texts_->getAndParse("_castle." + castle, card.version);
    bones_->preload(bones, [&loader = *bones_, bones, shown, name, title] {
        if (shown->lootId != name) return;
        shown->showCastle(loader.createAnimation(bones), title);
    });
}

}  // namespace quill
