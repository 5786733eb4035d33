#pragma once

#include <cstdint>
#include <functional>

#include "base/Inject.h"
#include "rules/state/map/Tile.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class AttackDamageStrategy;
class EffectsProvider;
class MapObjectIndex;
class MatchContent;
class MatchModel;
class ModifyDamage;
struct Strike;

/// Strikes that reach more enemies than the target, and targets whose friends take the damage for
/// them. Only the strike's damage changes; nobody is hurt yet.
class AttackSpecials {
public:
    void execute(const Strike& strike) const;

private:
    void aoeDamage(const Strike& strike) const;
    void whirlwind(const Strike& strike) const;
    void pierce(const Strike& strike) const;
    void thunder(const Strike& strike) const;
    void spiritLink(const Strike& strike) const;

    double strength(const Strike& strike, std::string_view kind) const;
    std::int32_t explosion(const Strike& strike, const Piece& victim, std::int32_t damage) const;
    Piece findRedirect(const Strike& strike) const;
    void hitAll(const Strike& strike, const std::function<bool(Tile)>& reaches,
                const std::function<std::int32_t(const Piece&)>& damage) const;
    void hitAll(const Strike& strike, const std::function<bool(Tile)>& reaches, double multi) const;

    Inject<AttackDamageStrategy> damage_;
    Inject<EffectsProvider> effects_;
    Inject<MatchContent> content_;
    Inject<ModifyDamage> formula_;
    Inject<MapObjectIndex> index_;
    Inject<MatchModel> match_;
};

}  // namespace quill
