/*
 * Hides a piece when two answers agree: it has stealth, and the player here isn't entitled to see
 * it. Stealth is sought in the definitions of the effects that lie on the piece and of its
 * permanent ones; auras, bonuses and synergy aren't asked.
 */
#include "rules/play/effects/StealthDisplayStrategy.h"

#include <algorithm>

#include "rules/play/effects/EffectReach.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/ReplayStrategy.h"
#include "rules/state/pieces/Effect.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(StealthDisplayStrategy)
INJECTABLE(StealthHint)

namespace {

constexpr std::string_view STEALTH = "stealth2";

}  // namespace

bool StealthDisplayStrategy::isHiddenUnit(const Piece& piece) const {
    return piece && isStealthInstance(piece) && isHideUnitWhenStealth(piece);
}

bool StealthDisplayStrategy::isHideUnitWhenStealth(const Piece& piece) const {
    // Each condition can reveal the piece by itself: a replay, the player's own side, or a hint
    // that names the owner.
    return piece && !replay_->isReplay() && piece->owner() != player_->id() &&
           piece->owner() != hint_->owner;
}

// Needs a piece that isn't null; isHiddenUnit checks that first.
bool StealthDisplayStrategy::isStealthInstance(const Piece& piece) const {
    if (!match_->current()) return false;
    return std::ranges::any_of(piece->getRawEffects(),
                               [&](const PieceEffect& entry) {
                                   // Looks up the whole definition by name, so an entry of another
                                   // kind also hides the piece if its definition includes stealth.
                                   return entry->isLive() && isStealth(entry->name);
                               }) ||
           std::ranges::any_of(reach_->given(piece).permanent, [](const ReachingEffect& given) {
               return given.effect->find(STEALTH) != nullptr;
           });
}

bool StealthDisplayStrategy::isStealth(std::string_view effectName) const {
    const Effect* effect = content_->effect(effectName);
    return effect && effect->find(STEALTH);
}

}  // namespace quill
