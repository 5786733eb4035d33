#pragma once

#include <cstdint>

#include "base/Inject.h"
#include "rules/state/cards/PlayerSpell.h"

namespace quill {

class AllowSpellStrategy;
class AttributeProvider;
class CurrentPlayer;
class GameActionAuthorizer;
class LessonLocks;
class MatchModel;
class NuxRestrict;
class PlayerResourceModel;
class SpellModel;

/// What holds for all cards of the hand at once.
struct CardsInHand {
    bool enabled = true;
    std::int32_t yourGold = 0;
};

/// Which cards of the hand can be played now, and which the lesson forbids.
class HudCardCanCastStrategy {
public:
    CardsInHand createCardStatusCache() const;
    bool canCast(const HandCard& card, std::int32_t yourGold) const;
    bool nuxDisable(const HandCard& card) const;

private:
    Inject<AllowSpellStrategy> allow_;
    Inject<AttributeProvider> attributes_;
    Inject<CurrentPlayer> player_;
    Inject<GameActionAuthorizer> authorizer_;
    Inject<LessonLocks> lesson_;
    Inject<MatchModel> match_;
    Inject<NuxRestrict> restrict_;
    Inject<PlayerResourceModel> resources_;
    Inject<SpellModel> spells_;
};

}  // namespace quill
