#pragma once

#include <string_view>

#include "framework/injector/Inject.h"

namespace client {

class AllowSpellStrategy;
class AttributeProvider;
class GameActionAuthorizer;
class IAction;
class MatchModel;
class PathAction;
class Pathing;
class SpellAction;
class SpellModel;

/// Looks at an action as if the player's client could have made up anything. What an honest client
/// never asks for is refused here; QueueAction tests the rest.
class PlayerRequest {
public:
    /// Also finds the card that is played, and drops what its cast decides anew.
    bool prepare(IAction& action) const;

private:
    bool prepareCast(SpellAction& cast) const;
    /// Whether the card that the player gives for the cast is one of theirs.
    bool isPaid(const SpellAction& cast) const;
    bool isWalk(const PathAction& move, std::string_view unit) const;
    /// Whether the piece may attack or heal the other one, wherever they stand.
    bool isStrike(std::string_view actor, std::string_view target) const;

    Inject<AllowSpellStrategy> allow_;
    Inject<AttributeProvider> attributes_;
    Inject<GameActionAuthorizer> authorizer_;
    Inject<MatchModel> match_;
    Inject<Pathing> pathing_;
    Inject<SpellModel> spells_;
};

}  // namespace client
