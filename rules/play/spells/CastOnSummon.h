#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "base/Chain.h"
#include "base/Inject.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class ActivateEventSpells;
class ExecuteSpellsFromList;
class GetMainBase;
class MatchContent;
class MatchModel;
class PlayerEffectsProvider;
class SpringTrap;

/// Casts what the arrival of a piece sets off.
class CastOnSummon {
public:
    /// What the piece does itself.
    Chain<> castOwn(std::string owner, Piece piece, bool withInitiatives = true);
    /// What the players have that answers to a unit.
    Chain<> castReactions(std::string owner, Piece unit);
    Chain<> springTraps(Piece unit);

private:
    /// Spends charges of the castle's effects of the kind, one stack at a time.
    void removeForEffectStr(const Piece& castle, std::string_view kind, std::int32_t charges) const;

    Inject<ActivateEventSpells> groups_;
    Inject<ExecuteSpellsFromList> casts_;
    Inject<GetMainBase> mainBase_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
    Inject<PlayerEffectsProvider> effects_;
    Inject<SpringTrap> traps_;
};

}  // namespace quill
