#include "rules/state/match/MatchContent.h"

#include "rules/state/cards/SpellModel.h"
#include "rules/state/content/GameConfig.h"
#include "rules/state/content/GameModesModel.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/UnitModel.h"

namespace quill {

INJECTABLE(MatchContent)

const Spell* MatchContent::card(std::string_view name) const {
    return cards_->getSpell(name, match_->currentVersion());
}

const SpellComponent* MatchContent::component(std::string_view name) const {
    return cards_->getSpellComp(name, match_->currentVersion());
}

const GameMode* MatchContent::mode() const {
    return modes_->get(match_->gameMode(), match_->currentVersion());
}

const Unit* MatchContent::unit(std::string_view name) const {
    return units_->get(name, match_->currentVersion());
}

std::int32_t MatchContent::number(std::string_view key) const {
    return config_->getNumber(key, match_->currentVersion());
}

bool MatchContent::flag(std::string_view key) const {
    return config_->getBoolean(key, match_->currentVersion());
}

}  // namespace quill
