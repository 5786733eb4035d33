/*
 * Sends REQUEST_NOTIFICATIONS on the first execute() of this object; later calls return at once,
 * as asked_ stays true.
 */
#include "client/core/notifications/RequestNotificationsOnStartup.h"

#include "client/core/notifications/NotificationsEvent.h"

namespace quill {

INJECTABLE(RequestNotificationsOnStartup)

void RequestNotificationsOnStartup::execute() {
    if (std::exchange(asked_, true)) return;
    send(NotificationsEvent::REQUEST_NOTIFICATIONS);
}

}  // namespace quill
