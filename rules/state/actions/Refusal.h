#pragma once

namespace quill {

/// Why the rules don't let a player do something. The screen has the words for it.
enum class Refusal {
    NOT_NOW,  // it isn't their turn, or what they mean is gone

    // A piece that is to attack or to heal.
    CANT_ATTACK,
    HELPS_FRIENDS_ONLY,
    JUST_ARRIVED,
    FROZEN,
    HAS_ATTACKED,
    HAS_HELPED,

    // Whom it is to act on.
    BLOCKED,  // from this side
    TOO_FAR,
    TOO_CLOSE,
    NO_TARGET,

    NO_WAY,  // to where a piece is to walk

    // A card.
    TOO_DEAR,
    NOBODY_TO_AIM_AT,
    NOBODY_BESIDE_ENEMY,  // for a card that is aimed from there
    CONDITIONS_UNMET,
    NO_ROOM,
    WRONG_TARGET,
};

}  // namespace quill
