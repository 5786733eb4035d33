#include "client/views/cards/DrawCard.h"

#include <fmt/core.h>

#include "client/controller/StateController.h"
#include "client/core/cards/CardDescriptionStrategy.h"
#include "client/core/cards/CardImageRepository.h"
#include "client/core/cards/CardTypeStrategy.h"
#include "client/core/content/LocalizedCMSText.h"
#include "client/core/looks/ObjectSpriteRepository.h"
#include "client/core/servers/ServerConfigData.h"
#include "client/framework/assets/BoneAssetLoader.h"
#include "client/views/cards/CardSprite.h"
#include "client/views/cards/SetIconSpriteManager.h"
#include "rules/play/effects/AttributeProvider.h"
#include "rules/state/cards/GetCardInfo.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/cards/SpellModel.h"
#include "rules/state/match/CombatObjectModel.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/IsTutorialStrategy.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/Building.h"

namespace quill {

INJECTABLE(DrawCard)

void DrawCard::update(CardSprite& card, const std::string& name, const HandCard& playerSpell,
                      const CardOptions& options, const std::string& version) const {
    card.owner = options.owner.empty() ? player_->id() : options.owner;
    card.version = version.empty() ? match_->currentVersion() : version;
    card.playerSpell = playerSpell;
    const Spell* spell = spells_->getSpell(name, card.version);
    if (!spell) {
        if (name == TRAP) drawTrap(card);
        if (name.starts_with(CASTLE)) drawCastle(card, name);
        if (name.starts_with(POINTS)) drawPoints(card, name);
        return;
    }
    if (spell->trap && options.fromPlay && card.owner != player_->id()) return drawTrap(card);
    card.setQuantAndRarityMode(options.quantAndRarityMode);
    card.updateQuantity(options.quantity, options.bigQuantity, options.quantityEvenNone);
    const bool isOther = card.spellName != name;
    card.spellName = name;
    drawSpell(card, *spell, options);
    if (!isOther) return;
    drawCover(card, *spell);
    drawClasp(card, *spell);
    drawPicture(card);
}

void DrawCard::drawCover(CardSprite& card, const Spell& spell) const {
    const bool isFoil = GetCardInfo::isShinyFromName(spell.name);
    const std::string team = spell.team.empty() ? "neutral" : spell.team;
    card.updateBackground(drawer_->image("card_" + team + (isFoil ? "_shiny" : "")));
    card.updateFrames(isFoil ? drawer_->image("card_frame_foil") : nullptr);
}

void DrawCard::drawSpell(CardSprite& card, const Spell& spell, const CardOptions& options) const {
    const std::string& source = GetCardInfo::getSourceNameFromSpell(spell);
    card.updateTitle(info_->getTitleFromName(source, card.version), options.largeTitleMode);
    card.updatePrice({costOf(spell, card, options), spell.cost});
    card.updateType(types_->get(spell, card.version));
    if (options.hideText) {
        card.updateDescription("");
    } else {
        card.updateDescription(descriptions_->build(source, card.version),
                               descriptions_->joke(source, card.version));
    }
    const ICombatObject* piece = pieceOf(spell, card.version);
    card.showPiece(piece ? std::optional(valuesOf(*piece, card, options.instance)) : std::nullopt);
    drawHelp(card, options, piece);
}

void DrawCard::drawHelp(CardSprite& card, const CardOptions& options, bool hasValues) const {
    card.showHelp(hasValues && options.fromHud && tutorial_->isCardHelpTutorial(),
                  options.fromHud && tutorial_->isCostHelpTutorial());
}

std::int32_t DrawCard::costOf(const Spell& spell, const CardSprite& card,
                              const CardOptions& options) const {
    if (options.baseCard || !states_->inGame() || !match_->current()) return spell.cost;
    return attributes_->cost(spell, card.playerSpell.get(), card.owner);
}

const ICombatObject* DrawCard::pieceOf(const Spell& spell, const std::string& version) const {
    const std::string unit = info_->getUnitFromSpell(spell, version);
    const std::string name = unit.empty() ? info_->getBuildingFromSpell(spell) : unit;
    return name.empty() ? nullptr : pieces_->getCombatObject(name, version);
}

PieceValues DrawCard::valuesOf(const ICombatObject& definition, const CardSprite& card,
                               const Piece& piece) const {
    const auto printed = [](std::int32_t value) { return CardValue{value, value}; };
    PieceValues values{
        .attack = printed(definition.physical_damage + definition.magic_damage),
        .health = printed(definition.health),
        .movement = printed(attributes_->baseMovement(definition)),
        .range = printed(definition.max_range),
        .minRange = definition.min_range,
        .canAct = definition.action_count > 0,
        .isBuilding = dynamic_cast<const Building*>(&definition) != nullptr,
        .hidesReach = server_->hideMoveAndRange || tutorial_->isBeforeReachIsExplained(),
    };
    if (piece) {
        values.attack.shown = attributes_->attackDisplay(piece);
        values.health.shown = attributes_->maxHealth(piece);
        values.movement.shown = attributes_->movementDisplay(piece);
        values.range.shown = attributes_->rangeDisplay(piece);
    } else if (card.playerSpell) {
        values.attack.shown = attributes_->cardAttack(definition, *card.playerSpell);
        values.health.shown = attributes_->cardHp(definition, *card.playerSpell);
    }
    return values;
}

void DrawCard::drawClasp(CardSprite& card, const Spell& spell) const {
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

void DrawCard::drawPicture(CardSprite& card) const {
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

bool DrawCard::drawFace(CardSprite& card, std::string_view cover, const std::string& name) const {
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

void DrawCard::drawTrap(CardSprite& card) const {
    const bool isRed = match_->getOwnerColor(card.owner) == "red";
    drawFace(card, isRed ? "cardBack_red" : "cardBack_blue", std::string(TRAP));
}

void DrawCard::drawPoints(CardSprite& card, const std::string& name) const {
    if (!drawFace(card, "cp_card", name)) return;
    const std::size_t begin = name.find('|') + 1;
    const std::string amount = name.substr(begin, name.find('|', begin) - begin);
    card.loot().addText(amount, 0, 286, {.size = 70, .width = 443});
}

void DrawCard::drawCastle(CardSprite& card, const std::string& name) const {
    if (!drawFace(card, "castle_card", name)) return;
    const std::string castle = name.substr(CASTLE.size());
    const std::string bones = sprites_->getSprite("castle-" + castle, "blue")->boneAnimation;
    const auto shown = std::static_pointer_cast<CardSprite>(card.shared_from_this());
    const std::string title = texts_->getAndParse("_castle." + castle, card.version);
    bones_->preload(bones, [&loader = *bones_, bones, shown, name, title] {
        if (shown->lootId != name) return;
        shown->showCastle(loader.createAnimation(bones), title);
    });
}

}  // namespace quill
