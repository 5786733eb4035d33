/*
 * Makes the debug log injectable and takes its stack traces from the platform.
 */
#include "base/Debug.h"

#include "base/ClassInfo.h"
#include "platform/data/CallStack.h"

namespace quill {

INJECTABLE(Debug)

std::string Debug::getStackTrace() { return platform::callStack(); }

}  // namespace quill
