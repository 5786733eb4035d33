#pragma once

#include <cstdint>
#include <functional>
#include <list>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/Inject.h"
#include "rules/state/actions/SpellAction.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class GetMainBase;
class MatchModel;
class SpellTargetStrategy;

/// Cards that something on the board casts by itself, one after the other.
class EventSpellsActivateGroup {
public:
    /// `target` and `source` may be none. A card aimed at castles finds its own.
    void add(std::string_view owner, std::string_view card, double multiplier, const Piece& target,
             const Piece& source = {});
    /// Each card once, as strong as it occurs often.
    void addFromEffectList(std::string_view owner, const std::vector<std::string>& cards,
                           const Piece& target, const Piece& source = {}, double factor = 1);

    std::list<std::shared_ptr<SpellAction>> list;
    /// Hears of each card that is added, with its strength before `count`.
    std::function<void(std::string_view owner, SpellAction& cast, double multiplier)> modifyHandler;
    bool instantUpdate = false;
    std::int32_t count = 1;

private:
    Piece aimOf(std::string_view card, std::string_view owner, const Piece& target) const;

    Inject<GetMainBase> mainBase_;
    Inject<MatchModel> match_;
    Inject<SpellTargetStrategy> targets_;
};

using CastGroup = std::shared_ptr<EventSpellsActivateGroup>;

}  // namespace quill
