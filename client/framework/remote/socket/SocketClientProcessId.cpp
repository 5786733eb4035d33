#include "framework/remote/socket/SocketClientProcessId.h"

#include "framework/injector/ClassInfo.h"
#include "platform/data/Random.h"

namespace client {

INJECTABLE(SocketClientProcessId)

// Scripted clients draw the same random numbers in each run, and yet are different devices.
SocketClientProcessId::SocketClientProcessId() : id_(platform::secretText(8)) {}

}  // namespace client
