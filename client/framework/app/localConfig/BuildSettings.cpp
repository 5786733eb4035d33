#include "framework/app/localConfig/BuildSettings.h"

#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(BuildSettings)

}  // namespace client
