#include "client/core/servers/DiskFullReceiver.h"

#include "base/Received.h"
#include "client/controller/DialogPopupController.h"
#include "client/framework/sockets/SocketService.h"
#include "wire/messages/Session.h"

namespace quill {

INJECTABLE(DiskFullReceiver)

void DiskFullReceiver::postConstruct() {
    socket_->addListener(wire::DiskFull::ROUTE, life_, this, &DiskFullReceiver::onFull);
}

// Requests tell their players themselves. All else is said again and again, and the player told
// once a minute.
void DiskFullReceiver::onFull(const platform::Message& message) {
    const bool isRequest = Received(message).has("requestId");
    if (!isRequest && !dialogs_->knowsDiskFull()) dialogs_->diskFull();
}

}  // namespace quill
