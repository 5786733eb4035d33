/*
 * Registers Config for injection; its methods are inline in the header.
 */
#include "client/framework/config/Config.h"

#include "base/ClassInfo.h"

namespace quill {

INJECTABLE(Config)

}  // namespace quill
