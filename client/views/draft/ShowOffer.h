#pragma once

#include <string>
#include <vector>

#include "base/Chain.h"
#include "client/ui/list/List.h"

namespace platform {
class Tweener;
}

namespace quill {

/// What was offered in a draft fades away, and the next offer appears. Both outlive the chain.
Chain<> showOffer(platform::Tweener& tweener, List<std::string>& list,
                  const std::vector<std::string>& offer);

}  // namespace quill
