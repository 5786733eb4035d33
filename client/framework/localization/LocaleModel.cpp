#include "framework/localization/LocaleModel.h"

#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(LocaleModel)

}  // namespace client
