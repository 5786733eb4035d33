#include "client/views/cards/DrawCard.h"

#include "client/controller/StateController.h"
#include "client/core/cards/CardTexts.h"
#include "client/core/servers/ServerConfigData.h"
#include "client/views/cards/CardArt.h"
#include "client/views/cards/CardSprite.h"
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

/// Writes on cards what they cost and how strong their pieces are, as it is in the match.
class CardValues {
public:
    void draw(CardSprite& card, const Spell& spell, const CardOptions& options) const;

private:
    std::int32_t costOf(const Spell& spell, const CardSprite& card,
                        const CardOptions& options) const;
    PieceValues valuesOf(const ICombatObject& definition, const CardSprite& card,
                         const Piece& piece) const;
    const ICombatObject* pieceOf(const Spell& spell, const std::string& version) const;

    Inject<AttributeProvider> attributes_;
    Inject<CombatObjectModel> pieces_;
    Inject<GetCardInfo> info_;
    Inject<IsTutorialStrategy> tutorial_;
    Inject<MatchModel> match_;
    Inject<ServerConfigData> server_;
    Inject<StateController> states_;
};

INJECTABLE(CardValues)

void CardValues::draw(CardSprite& card, const Spell& spell, const CardOptions& options) const {
    card.updatePrice({costOf(spell, card, options), spell.cost});
    const ICombatObject* piece = pieceOf(spell, card.version);
    card.showPiece(piece ? std::optional(valuesOf(*piece, card, options.instance)) : std::nullopt);
    card.showHelp(piece && options.fromHud && tutorial_->isCardHelpTutorial(),
                  options.fromHud && tutorial_->isCostHelpTutorial());
}

std::int32_t CardValues::costOf(const Spell& spell, const CardSprite& card,
                                const CardOptions& options) const {
    if (options.baseCard || !states_->inGame() || !match_->current()) return spell.cost;
    return attributes_->cost(spell, card.playerSpell.get(), card.owner);
}

const ICombatObject* CardValues::pieceOf(const Spell& spell, const std::string& version) const {
    const std::string unit = info_->getUnitFromSpell(spell, version);
    const std::string name = unit.empty() ? info_->getBuildingFromSpell(spell) : unit;
    return name.empty() ? nullptr : pieces_->getCombatObject(name, version);
}

PieceValues CardValues::valuesOf(const ICombatObject& definition, const CardSprite& card,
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
        values.movement.shown = attributes_->movement(piece);
        values.range.shown = attributes_->range(piece);
        values.minRange = attributes_->minRange(piece);
    } else if (card.playerSpell) {
        values.attack.shown = attributes_->cardAttack(definition, *card.playerSpell);
        values.health.shown = attributes_->cardHp(definition, *card.playerSpell);
    }
    return values;
}

INJECTABLE(DrawCard)

void DrawCard::update(CardSprite& card, const std::string& name, const HandCard& playerSpell,
                      const CardOptions& options, const std::string& version) const {
    card.owner = options.owner.empty() ? player_->id() : options.owner;
    card.version = version.empty() ? match_->currentVersion() : version;
    card.playerSpell = playerSpell;
    const Spell* spell = spells_->getSpell(name, card.version);
    if (!spell) return art_->drawFace(card, name);
    const bool isHidden = spell->trap && options.fromPlay && card.owner != player_->id();
    if (isHidden) return art_->drawFace(card, std::string(TRAP));
    card.setQuantAndRarityMode(options.quantAndRarityMode);
    card.updateQuantity(options.quantity, options.bigQuantity, options.quantityEvenNone);
    const bool isOther = card.spellName != name;
    card.spellName = name;
    write(card, *spell, options);
    values_->draw(card, *spell, options);
    if (isOther) art_->draw(card, *spell);
}

void DrawCard::write(CardSprite& card, const Spell& spell, const CardOptions& options) const {
    const std::string& source = GetCardInfo::getSourceNameFromSpell(spell);
    card.updateTitle(info_->getTitleFromName(source, card.version), options.largeTitleMode);
    card.updateType(types_->get(spell, card.version));
    if (options.hideText) return card.updateDescription("");
    card.updateDescription(descriptions_->build(source, card.version),
                           descriptions_->joke(source, card.version));
}

}  // namespace quill
