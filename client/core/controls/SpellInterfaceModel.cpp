#include "client/core/controls/SpellInterfaceModel.h"

#include "base/ClassInfo.h"

namespace quill {

INJECTABLE(SpellInterfaceModel)

}  // namespace quill
