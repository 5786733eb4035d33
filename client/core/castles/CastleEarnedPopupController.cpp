#include "client/core/castles/CastleEarnedPopupController.h"

namespace quill {

INJECTABLE(CastleEarnedPopupController)

}  // namespace quill
