#include "client/views/cards/CardValues.h"

#include "client/controller/StateController.h"
#include "client/core/servers/ServerConfigData.h"
#include "client/views/cards/CardSprite.h"
#include "client/views/cards/DrawCard.h"
#include "rules/play/effects/AttributeProvider.h"
#include "rules/state/cards/GetCardInfo.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/match/CombatObjectModel.h"
#include "rules/state/match/IsTutorialStrategy.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/Building.h"

namespace quill {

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
        values.movement.shown = attributes_->movementDisplay(piece);
        values.range.shown = attributes_->rangeDisplay(piece);
    } else if (card.playerSpell) {
        values.attack.shown = attributes_->cardAttack(definition, *card.playerSpell);
        values.health.shown = attributes_->cardHp(definition, *card.playerSpell);
    }
    return values;
}

}  // namespace quill
