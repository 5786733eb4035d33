#include "client/core/analytics/IsPayingUserModel.h"

#include "base/ServerLoaded.h"
#include "client/framework/sockets/SocketService.h"
#include "platform/data/Json.h"
#include "wire/messages/Session.h"

namespace quill {

INJECTABLE(IsPayingUserModel)

void IsPayingUserModel::postConstruct() {
    socket_->addListener(wire::IsPaying::ROUTE, life_, this, &IsPayingUserModel::onUpdate);
}

void IsPayingUserModel::onUpdate(const platform::Message& message) {
    isPaying_ = isSomething(platform::member(*message, "isPaying"));
    send(UPDATED);
}

}  // namespace quill
