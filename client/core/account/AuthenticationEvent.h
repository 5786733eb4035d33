#pragma once

#include "platform/events/Event.h"

namespace quill::AuthenticationEvent {

inline constexpr platform::Event<> LOGOUT{"AuthenticationEvent.LOGOUT"};
/// Logs out and always forgets the device's own account.
inline constexpr platform::Event<> FORCE_LOGOUT{"AuthenticationEvent.FORCE_LOGOUT"};

}  // namespace quill::AuthenticationEvent
