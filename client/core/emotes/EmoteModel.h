#pragma once

#include <array>
#include <string_view>

#include "platform/events/Event.h"

namespace quill {

/// What players may say to each other in a match; "emote.text." and the id make the key of its
/// words.
struct EmoteModel {
    /// One of the player's own units speaks.
    static constexpr std::string_view SILLY = "__silly";
    static constexpr std::array<std::string_view, 7> EMOTES = {
        "greetings", "taunt", "snob", "respect", "oops", "dishonor", SILLY};
};

/// The player here wants to hear their opponent, or no longer.
inline constexpr platform::Event<> UPDATE_EMOTE_MUTE{"updateEmoteMute"};

}  // namespace quill
