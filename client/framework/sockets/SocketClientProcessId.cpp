#include "client/framework/sockets/SocketClientProcessId.h"

#include "base/ClassInfo.h"
#include "platform/data/Random.h"

namespace quill {

INJECTABLE(SocketClientProcessId)

// Scripted clients draw the same random numbers in each run, and yet are different devices.
SocketClientProcessId::SocketClientProcessId() : id_(platform::secretText(8)) {}

}  // namespace quill
