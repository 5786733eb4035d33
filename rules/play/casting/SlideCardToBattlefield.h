#pragma once

#include <memory>

#include "base/BusListener.h"
#include "base/Chain.h"
#include "rules/state/actions/SpellAction.h"

namespace quill {

class CardFeedback;
class CombatAnimator;
class CurrentPlayer;
class GetMainBase;
class MatchSounds;
class Spell;

/// Shows the picture of a played card on its way to the board, and away from it.
class SlideCardToBattlefield : public BusListener {
public:
    /// Until the card is where it acts.
    Chain<> execute(std::shared_ptr<SpellAction> action, const Spell& spell);
    Chain<> swipeAway(std::shared_ptr<SpellAction> action);

private:
    Chain<> reveal(std::shared_ptr<SpellAction> action, const Spell& spell);
    void dispatchSound(const SpellAction& action, const Spell& spell);

    Inject<CardFeedback> cards_;
    Inject<CombatAnimator> animator_;
    Inject<CurrentPlayer> player_;
    Inject<GetMainBase> mainBase_;
    Inject<MatchSounds> sounds_;
};

}  // namespace quill
