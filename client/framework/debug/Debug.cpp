/*
 * Gives callers the platform layer's call stack as their stack trace.
 */
#include "framework/debug/Debug.h"

#include "framework/injector/ClassInfo.h"
#include "platform/data/CallStack.h"

namespace client {

INJECTABLE(Debug)

std::string Debug::getStackTrace() { return platform::callStack(); }

}  // namespace client
