#include "core/notifications/RequestNotificationsOnStartup.h"

#include "core/notifications/NotificationsEvent.h"

namespace client {

INJECTABLE(RequestNotificationsOnStartup)

void RequestNotificationsOnStartup::execute() {
    if (std::exchange(asked_, true)) return;
    send(NotificationsEvent::REQUEST_NOTIFICATIONS);
}

}  // namespace client
