#include "client/core/session/RewardFeatures.h"

namespace quill {

INJECTABLE(RewardFeatures)

}  // namespace quill
