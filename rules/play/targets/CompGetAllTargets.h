#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Inject.h"
#include "platform/data/Geometry.h"
#include "rules/play/show/ChainDisplayData.h"
#include "rules/state/cards/SpellComponentTargetData.h"
#include "rules/state/map/Tile.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class AttributeProvider;
class ChainSpellHelper;
class EffectsProvider;
class GetMainBase;
class MatchContent;
class MatchModel;
class SpellAction;
class SpellComponent;
class SpellComponentTargetStrategy;
class StealthDisplayStrategy;

/// Collects the pieces on which a component of a card acts. All chance comes from the lists that
/// the server dealt for the turn.
class CompGetAllTargets {
public:
    struct Result {
        Pieces targets;
        std::string primaryTargetId;
    };
    struct RandomOptions {
        bool limitArea = false;
        std::vector<std::string> previousCompTargets;
    };
    /// Uses up random entries and notes the targets in the action: call it once for each run.
    Result getAllTargets(const SpellComponent& component, std::string_view owner,
                         std::string_view targetId, SpellAction* action) const;
    /// Whether the component would hit anything if it were cast now: at the point, or without one
    /// anywhere on the board. Uses up nothing.
    bool wouldHit(const SpellComponent& component, std::string_view owner,
                  std::optional<platform::Point> point = {}) const;
    /// The same, but only of those whom the player here sees.
    bool wouldHitInSight(const SpellComponent& component, std::string_view owner,
                         platform::Point point) const;
    TileList getAreaPoints(const SpellComponent& component, platform::Point point) const;
    /// The piece that a random choice takes: its id, or nothing. It stays in the list.
    std::string getRandomTargetId(std::string_view owner, const Piece& originalTarget,
                                  const SpellComponentTargetData& data,
                                  const RandomOptions& options) const;
    /// The castle to which a component is drawn, or none.
    Piece getMagnetTarget(std::string_view owner, const SpellComponent& component) const;
    /// None without a first target.
    std::optional<ChainDisplayData> getChainAnimationData(std::string_view owner,
                                                          const Piece& target,
                                                          const Pieces& hit) const;

    // What is left of this turn's chance: ids of pieces, and places in a hand, from 1.
    std::vector<std::string>& getRandomTargetSourceList() const;
    std::vector<std::int32_t>& getRandomCardSourceList() const;
    void removeTargetFromRandomList(std::string_view id) const;
    /// A place in the hand, from 1; 0 for an empty one.
    std::int32_t getRandomCardOrdinal(std::string_view owner) const;
    void removeFromRandomCardList() const;

private:
    struct Filter;

    /// Whom the component would act on at the point, or without one anywhere.
    Pieces foresee(const SpellComponent& component, std::string_view owner,
                   std::optional<platform::Point> point) const;
    Result find(const SpellComponent& component, std::string_view owner, std::string_view targetId,
                const SpellAction* action) const;
    Pieces collect(const Filter& filter) const;
    Pieces collectPrevious(const SpellAction* action) const;
    Pieces drawInArea(const Filter& filter) const;
    /// The opponent's for a component that hits enemies, else the owner's.
    Piece castleFor(const SpellComponentTargetData& data, std::string_view owner) const;
    bool isTarget(const Filter& filter, const Piece& piece) const;
    bool isOfKind(const SpellComponentTargetData& data, const Piece& piece) const;
    bool isAsAsked(const SpellComponentTargetData& data, const Piece& piece) const;

    Inject<AttributeProvider> attributes_;
    Inject<ChainSpellHelper> chains_;
    Inject<EffectsProvider> effects_;
    Inject<GetMainBase> mainBase_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
    Inject<SpellComponentTargetStrategy> targets_;
    Inject<StealthDisplayStrategy> stealth_;
};

}  // namespace quill
