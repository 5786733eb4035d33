/*
 * Answers questions about content for the match being played, so that callers needn't name a
 * content version. Most answers take version() from the match and pass it with the key to the
 * table concerned. The look-ups of pieces go to CombatObjectModel without a version. What is asked
 * about a piece goes through definition() or unit(), which differ in how they answer for an
 * unknown one.
 */
#include "rules/state/match/MatchContent.h"

#include "rules/state/cards/GetCardInfo.h"
#include "rules/state/cards/SpellModel.h"
#include "rules/state/content/GameConfig.h"
#include "rules/state/content/GameModesModel.h"
#include "rules/state/match/CombatObjectModel.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/outside/GameTexts.h"
#include "rules/state/pieces/EffectsModel.h"
#include "rules/state/pieces/Unit.h"

namespace quill {

INJECTABLE(MatchContent)

const std::string& MatchContent::version() const { return match_->currentVersion(); }

const Spell* MatchContent::card(std::string_view name) const {
    // The screen may still show one whose match has ended.
    return match_->current() ? cards_->getSpell(name, version()) : nullptr;
}

const SpellComponent* MatchContent::component(std::string_view name) const {
    return cards_->getSpellComp(name, version());
}

const Effect* MatchContent::effect(std::string_view name) const {
    return effects_->get(name, version());
}

const GameMode* MatchContent::mode() const { return modes_->get(match_->gameMode(), version()); }

const ICombatObject* MatchContent::definition(std::string_view name) const {
    return pieces_->getCombatObject(name);
}

// An empty name or the lack of a match gives null before any table is asked. The cast gives null
// both for an unknown name and for a definition that is no unit.
const Unit* MatchContent::unit(std::string_view name) const {
    if (name.empty() || !match_->current()) return nullptr;
    return dynamic_cast<const Unit*>(definition(name));
}

// Callers get a reference and needn't check for null. The blank definition is static because the
// reference has to outlive this call.
const ICombatObject& MatchContent::definition(const Piece& piece) const {
    static const ICombatObject UNKNOWN;
    const ICombatObject* known = pieces_->getFromInstance(piece);
    return known ? *known : UNKNOWN;
}

const Unit* MatchContent::unit(const Piece& piece) const { return pieces_->getUnit(piece); }

// False for a piece without a unit definition, whatever type is asked for.
bool MatchContent::isOfType(const Piece& piece, std::string_view creatureType) const {
    const Unit* definition = unit(piece);
    return definition && definition->hasCreatureType(creatureType);
}

std::string MatchContent::valueOf(const SpellComponent& component, std::string_view card) const {
    return cardInfo_->getValueFromComp(card, component, version());
}

std::string MatchContent::text(std::string_view key) const {
    return texts_->getOfContent(key, version());
}

std::int32_t MatchContent::number(std::string_view key) const {
    return config_->getNumber(key, version());
}

bool MatchContent::flag(std::string_view key) const { return config_->getBoolean(key, version()); }

bool MatchContent::mayLieOnBuildings(std::string_view effect) const {
    return config_->buildingEffectAllowed(effect, version());
}

}  // namespace quill
