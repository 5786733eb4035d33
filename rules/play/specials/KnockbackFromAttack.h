#pragma once

#include <string_view>

#include "base/Chain.h"
#include "base/Inject.h"
#include "rules/state/actions/Strike.h"
#include "rules/state/map/Tile.h"

namespace quill {

class AttackPriority;
class CombatAnimator;
class EffectsProvider;
class MatchContent;
class MatchModel;
class PushPiece;

/// Some strikes push everybody whom they hit away from the attacker.
class KnockbackFromAttack {
public:
    void execute(const Strike& strike);

private:
    void knockBack(const Strike& strike, std::int32_t tiles);
    void doThunder(const Strike& strike);
    /// Whom the strike can push, those first who stand farthest in its direction.
    Pieces findTargets(const Strike& strike, bool withBuildings) const;

    void showExplosion(const Strike& strike);
    Chain<> showThunder(Strike strike);
    void play(std::string_view animation, const TileList& tiles, bool isFoil = false);
    double effect(const Strike& strike, std::string_view kind) const;
    bool isOn(std::string_view rule) const;

    Inject<CombatAnimator> animator_;
    Inject<EffectsProvider> effects_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
    Inject<AttackPriority> priority_;
    Inject<PushPiece> push_;
};

}  // namespace quill
