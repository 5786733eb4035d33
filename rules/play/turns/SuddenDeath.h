#pragma once

#include <cstdint>

#include "base/BusListener.h"
#include "base/Chain.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class CombatAnimator;
class CombatObjectDeathDisplay;
class DealDamage;
class GameTexts;
class GetMainBase;
class MatchContent;
class MatchModel;
class MatchSounds;

/// Brings a match that lasts too long to its end.
class SuddenDeath : public BusListener {
public:
    /// How many turns are played before it, with this one.
    std::int32_t turnsLeft() const;
    /// How many cards more a player draws by now.
    std::int32_t bonusCards() const;
    /// Damages both castles, or warns of it some turns before.
    Chain<> strike();

private:
    bool isInForce() const;
    Chain<> warn();
    /// Only when it begins.
    Chain<> announce();
    Chain<> damage(Piece castle1, Piece castle2);
    Chain<> showFall(Piece castle1, Piece castle2);

    Inject<CombatAnimator> animator_;
    Inject<CombatObjectDeathDisplay> death_;
    Inject<DealDamage> damage_;
    Inject<GameTexts> texts_;
    Inject<GetMainBase> mainBase_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
    Inject<MatchSounds> sounds_;
};

}  // namespace quill
