#pragma once

#include <array>
#include <string_view>

namespace quill {

/// What players may say to each other in a match; "emote.text." and the id make the key of its
/// words.
struct EmoteModel {
    /// One of the player's own units speaks.
    static constexpr std::string_view SILLY = "__silly";
    static constexpr std::array<std::string_view, 7> EMOTES = {
        "greetings", "taunt", "snob", "respect", "oops", "dishonor", SILLY};
};

}  // namespace quill
