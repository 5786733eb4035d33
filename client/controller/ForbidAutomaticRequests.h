#pragma once

#include "base/Inject.h"

namespace quill {

class StateController;

/// Whether work with the servers may not yet begin by itself.
class ForbidAutomaticRequests {
public:
    bool isForbid() const;

private:
    Inject<StateController> states_;
};

}  // namespace quill
