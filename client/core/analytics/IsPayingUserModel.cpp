#include "client/core/analytics/IsPayingUserModel.h"

#include "base/ServerLoaded.h"
#include "client/framework/sockets/SocketService.h"
#include "platform/data/Json.h"

namespace quill {

INJECTABLE(IsPayingUserModel)

void IsPayingUserModel::postConstruct() {
    socket_->addListener("updateIsPaying", life_, this, &IsPayingUserModel::onUpdate);
}

void IsPayingUserModel::onUpdate(const platform::Message& message) {
    isPaying_ = isSomething(platform::member(*message, "isPaying"));
}

}  // namespace quill
