#pragma once

#include "platform/events/Event.h"

namespace quill::ActionPlaybackEvent {

/// The playback of a turn's steps has begun or ended.
inline constexpr platform::Event<> UPDATE{"ActionPlaybackEvent.UPDATE"};
/// Whatever is being shown ends at once.
inline constexpr platform::Event<> CANCEL{"ActionPlaybackEvent.CANCEL"};

}  // namespace quill::ActionPlaybackEvent
