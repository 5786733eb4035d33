#include "framework/remote/socket/SocketClientProcessId.h"

#include "framework/util/GenericIdService.h"

namespace client {

INJECTABLE(SocketClientProcessId)

void SocketClientProcessId::postConstruct() { id_ = ids_->generateRandomString(8); }

}  // namespace client
