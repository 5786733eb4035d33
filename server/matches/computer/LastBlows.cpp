#include "server/matches/computer/LastBlows.h"

#include <algorithm>

#include "rules/play/HeadlessMatch.h"
#include "rules/play/combat/AttackDamageStrategy.h"
#include "rules/play/combat/StrikeRules.h"
#include "rules/play/effects/AttributeProvider.h"
#include "rules/play/movement/Pathing.h"
#include "rules/play/orders/CreateCombinedMoveAndAttack.h"
#include "rules/play/orders/GameActionAuthorizer.h"
#include "rules/state/match/GetMainBase.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"
#include "rules/state/pieces/RangeStrategy.h"

namespace server {

using quill::Piece;

namespace {

/// How far it is from where the piece can strike, walks included.
int stepsAway(quill::HeadlessMatch& match, const Piece& piece, const Piece& target) {
    const auto& attributes = match.get<quill::AttributeProvider>();
    return quill::RangeStrategy::getRangeDistance(piece, target) - attributes.range(piece) -
           attributes.movement(piece);
}

}  // namespace

Piece LastBlows::castle() const {
    return match_.get<quill::GetMainBase>().findByOwner(match_.match().getCurrentOpponent(player_));
}

bool LastBlows::isPossible() const {
    const Piece goal = castle();
    if (!goal) return false;
    constexpr int PRICE = 2;  // gold for a point of damage
    int most = match_.match().getGoldAmount(player_) / PRICE;
    for (const Piece& piece : match_.match().getCombatObjects()) {
        if (piece->owner() == player_ && stepsAway(match_, piece, goal) <= 0)
            most += match_.get<quill::AttributeProvider>().attackDamage(piece);
    }
    return goal->health() <= most;
}

bool LastBlows::canStrike(const Piece& piece, const Piece& goal, bool hasWalked) const {
    const auto& authorizer = match_.get<quill::GameActionAuthorizer>();
    if (stepsAway(match_, piece, goal) > 0 || !authorizer.canUseAction(piece)) return false;
    if (match_.get<quill::StrikeRules>().allows(piece, goal)) return true;
    return !hasWalked && match_.get<quill::CreateCombinedMoveAndAttack>().getAction(
                             piece, match_.get<quill::Pathing>().getValidMovement(piece), goal);
}

double LastBlows::missing(const Piece& walker) const {
    constexpr double BLOW = 100, WOUND = 3;
    const Piece goal = castle();
    double left = goal->health(), guards = 0;
    for (const Piece& piece : match_.match().getCombatObjects()) {
        if (piece->owner() != player_) {
            guards += std::max(piece->health(), 0);
        } else if (canStrike(piece, goal, piece == walker)) {
            left -= match_.get<quill::AttackDamageStrategy>().getAttackDamage(piece, goal);
        }
    }
    return BLOW * std::max(left, 0.0) + WOUND * guards;
}

}  // namespace server
