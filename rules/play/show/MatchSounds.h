#pragma once

#include <string_view>

namespace quill {

/// The sounds of a match. Without a screen nobody hears them.
class MatchSounds {
public:
    virtual ~MatchSounds() = default;

    virtual void play(std::string_view /*sound*/) {}
    /// What a piece says when it appears.
    virtual void playSummon(std::string_view /*unit*/) {}
};

}  // namespace quill
