#pragma once

#include "framework/injector/Inject.h"

namespace client {

class StateController;

/// Whether work with the servers may not yet begin by itself.
class ForbidAutomaticRequests {
public:
    bool isForbid() const;

private:
    Inject<StateController> states_;
};

}  // namespace client
