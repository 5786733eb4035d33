#pragma once

#include "base/Received.h"
#include "platform/events/Event.h"

namespace quill::RewardEvent {

/// The player sees the reward, which is the server's message: the server may forget it.
inline constexpr platform::Event<Received> SHOWN{"rewardShown"};

}  // namespace quill::RewardEvent
