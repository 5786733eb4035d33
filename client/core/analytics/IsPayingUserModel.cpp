#include "core/analytics/IsPayingUserModel.h"

#include "framework/remote/socket/SocketService.h"
#include "framework/util/ServerLoaded.h"
#include "platform/data/Json.h"

namespace client {

INJECTABLE(IsPayingUserModel)

void IsPayingUserModel::postConstruct() {
    socket_->addListener("updateIsPaying", life_, this, &IsPayingUserModel::onUpdate);
}

void IsPayingUserModel::onUpdate(const platform::Message& message) {
    isPaying_ = isSomething(platform::member(*message, "isPaying"));
    send(UPDATE);
}

}  // namespace client
