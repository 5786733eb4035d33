#pragma once

#include "platform/events/Event.h"
#include "rules/state/cards/PlayerSpell.h"

namespace quill {

/// The player here has taken up another card, or none.
inline constexpr platform::Event<> CARD_SELECTION_UPDATE{"cardSelectionUpdate"};

/// Which card the player here looks at, plays or casts; each may be none.
class SpellInterfaceModel {
public:
    const HandCard& playingSpell() const { return playingSpell_; }
    /// Without a card to play no targets are shown either.
    void setPlayingSpell(const HandCard& card) {
        playingSpell_ = card;
        if (!card) showTargetsForSpell = nullptr;
    }
    bool isIdle() const { return !viewingSpell && !playingSpell_ && !castingSpell; }
    void clear() {
        viewingSpell = castingSpell = nullptr;
        setPlayingSpell(nullptr);
    }

    HandCard viewingSpell;         // taken up in the opponent's turn
    HandCard castingSpell;         // of the last action that was queued or begun
    HandCard showTargetsForSpell;  // on the board

private:
    HandCard playingSpell_;  // taken up to be played
};

}  // namespace quill
