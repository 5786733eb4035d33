#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "base/Inject.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class AttributeProvider;
class CombatActionModel;
class EffectsProvider;
class MatchContent;
class MatchModel;

/// Whether a piece is one of those that a card asks for, like "damaged" or "stat|health:max:3".
class SpellTargetFilters {
public:
    /// Whether the piece passes all of them. Unknown ones ask for nothing.
    bool pass(const Piece& piece, const std::vector<std::string>& filters,
              std::string_view caster) const;

private:
    struct Word;
    static const Word WORDS[];

    bool passes(const Piece& piece, std::string_view filter, std::string_view caster) const;
    bool isRanged(const Piece& piece) const;
    bool hasFriendInReach(const Piece& piece, std::string_view caster) const;
    std::int32_t countUnitsAround(const Piece& piece, std::string_view caster) const;
    std::int32_t stat(const Piece& piece, std::string_view name) const;
    bool passesStat(const Piece& piece, const std::vector<std::string>& condition) const;
    bool isOfCreatureType(const Piece& piece, const std::vector<std::string>& types) const;

    Inject<AttributeProvider> attributes_;
    Inject<CombatActionModel> actions_;
    Inject<EffectsProvider> effects_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
};

}  // namespace quill
