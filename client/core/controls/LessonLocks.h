#pragma once

#include "base/Inject.h"
#include "rules/state/cards/PlayerSpell.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class IsTutorialStrategy;
class MatchContent;
class MatchModel;
class NuxModel;
class NuxRestrict;
class TurnAnalysis;

/// What the lesson under way keeps the player from touching, so that nobody loses their way.
class LessonLocks {
public:
    /// Whether the turn can't be ended yet, for itself or together with the whole hand.
    bool isLockHudExceptCards() const;
    bool isLockHudIncludingCards() const;
    /// Whether the card wouldn't do what the lesson asks for.
    bool forbidsCard(const HandCard& card) const;
    /// Whether touches on the piece count for nothing.
    bool forbidControls(const Piece& piece) const;
    /// Whether nothing may open over what the lesson wants touched.
    bool forbidsTooltips() const;
    /// Whether a unit has yet to take the walk of which the lesson speaks: it stays selected until
    /// then.
    bool isMustCompleteMoveStep() const;
    /// Whether a tap is what the lesson wants; then slow ones count, too.
    bool waitsForTap() const;

private:
    bool isFirstLessonUnfinished() const;

    Inject<IsTutorialStrategy> tutorial_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
    Inject<NuxModel> nux_;
    Inject<NuxRestrict> restrict_;
    Inject<TurnAnalysis> turn_;
};

}  // namespace quill
