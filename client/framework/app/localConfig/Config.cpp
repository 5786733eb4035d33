#include "framework/app/localConfig/Config.h"

#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(Config)

}  // namespace client
