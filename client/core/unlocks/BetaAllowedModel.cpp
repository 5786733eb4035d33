#include "client/core/unlocks/BetaAllowedModel.h"

#include "client/framework/identity/UserEvent.h"
#include "client/framework/sockets/SocketService.h"

namespace quill {

INJECTABLE(BetaAllowedModel)

void BetaAllowedModel::postConstruct() {
    socket_->addListener(life_, this, &BetaAllowedModel::allow);
    listen(UserEvent::CHANGED, &BetaAllowedModel::forget);
}

}  // namespace quill
