#pragma once

#include <memory>

#include "base/BusListener.h"
#include "base/Chain.h"
#include "rules/state/actions/ActionEnd.h"
#include "rules/state/actions/SpellAction.h"

namespace quill {

class CombatAnimator;
class GameTexts;
class MatchContent;
class MatchModel;
class PayForSpell;
class SettleSpellTarget;
class SlideCardToBattlefield;
class SpellActivateComponents;

/// Casts a card, whoever plays it. Unless it is a trap that springs, all until its picture slides
/// to the board happens at once: the other player is told then, and needs what was decided.
class SpellCaster : public BusListener {
public:
    Chain<ActionEnd> execute(std::shared_ptr<SpellAction> action);

private:
    /// Words in the middle of the screen, and the time to read them.
    Chain<> announce(std::string text, std::string style);
    Chain<> dismissCard(std::shared_ptr<SpellAction> action);

    Inject<CombatAnimator> animator_;
    Inject<GameTexts> texts_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
    Inject<PayForSpell> payment_;
    Inject<SettleSpellTarget> target_;
    Inject<SlideCardToBattlefield> picture_;
    Inject<SpellActivateComponents> components_;
};

}  // namespace quill
