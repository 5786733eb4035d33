#pragma once

#include <memory>

#include "base/Chain.h"
#include "base/Inject.h"
#include "rules/state/actions/SpellAction.h"

namespace quill {

class EffectsProvider;
class ExecuteSpellsFromList;
class MatchContent;
class MatchModel;
class Spell;
class SpringTrap;

/// What a card sets off, before and after it, unless it brings a piece to the board.
class CastOnSpellCard {
public:
    Chain<> beforeCast(std::shared_ptr<SpellAction> action);
    Chain<> checkSpell(std::shared_ptr<SpellAction> action);

private:
    /// Null for a card that sets nothing off.
    const Spell* find(const SpellAction& action) const;
    /// The cards that the piece casts because of this one.
    std::vector<std::string> answers(const Piece& piece, const SpellAction& action,
                                     const Spell& card) const;

    Inject<EffectsProvider> effects_;
    Inject<ExecuteSpellsFromList> casts_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
    Inject<SpringTrap> traps_;
};

}  // namespace quill
