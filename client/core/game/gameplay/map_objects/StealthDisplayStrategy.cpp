/*
 * Decides whether a piece is concealed from the viewer by joining two questions: has it stealth,
 * and does it belong to someone it should be concealed from. Stealth comes from an effect on the
 * piece or from one that reaches it, and either way the effect is searched for the same STEALTH
 * entry.
 */
#include "core/game/gameplay/map_objects/StealthDisplayStrategy.h"

#include <algorithm>

#include "core/game/gameplay/effects/EffectReach.h"
#include "core/game/gameplay/effects/EffectsModel.h"
#include "core/game/gameplay/map_objects/ICombatObjectInstance.h"
#include "core/game/gameplay/map_objects/StealthHint.h"
#include "core/game/gameplay/player/CurrentPlayer.h"
#include "core/game/match/MatchModel.h"
#include "core/game/replays/ReplayStrategy.h"

namespace client {

INJECTABLE(StealthDisplayStrategy)
INJECTABLE(StealthHint)

namespace {

constexpr std::string_view STEALTH = "stealth2";

}  // namespace

bool StealthDisplayStrategy::isHiddenUnit(const Piece& piece) const {
    // The null test comes first because isStealthInstance dereferences the piece unchecked.
    return piece && isStealthInstance(piece) && isHideUnitWhenStealth(piece);
}

bool StealthDisplayStrategy::isHideUnitWhenStealth(const Piece& piece) const {
    // Looks at ownership only, not at stealth. A replay hides nothing, and the owner named in
    // hint_ is shown like the player's own side.
    return piece && !replay_->isReplay() && piece->owner() != player_->id() &&
           piece->owner() != hint_->owner;
}

bool StealthDisplayStrategy::isStealthInstance(const Piece& piece) const {
    if (!match_->current()) return false;
    // Own effects count only while live and are looked up by name; reaching ones bring their
    // effect along. They are asked for only if the piece's own effects gave no stealth.
    return std::ranges::any_of(piece->getRawEffects(),
                               [&](const PieceEffect& entry) {
                                   return entry->isLive() && isStealth(entry->name);
                               }) ||
           std::ranges::any_of(reach_->given(piece).permanent, [](const ReachingEffect& given) {
               return given.effect->find(STEALTH) != nullptr;
           });
}

bool StealthDisplayStrategy::isStealthByEffects(const std::vector<std::string>& effectNames) const {
    return std::ranges::any_of(effectNames,
                               [&](const std::string& name) { return isStealth(name); });
}

bool StealthDisplayStrategy::isStealth(std::string_view effectName) const {
    const Effect* effect = effects_->get(effectName, match_->currentVersion());
    // An effect that the current version does not know counts as no stealth.
    return effect && effect->find(STEALTH);
}

}  // namespace client
