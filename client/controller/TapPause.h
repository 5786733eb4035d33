#pragma once

#include "client/controller/BusDispatcher.h"

namespace quill {

/// Lets taps pass for a moment when a window comes up by itself: they were meant for what the
/// player saw before.
class TapPause : public BusDispatcher {
public:
    void begin();

private:
    void end() { endLoadingForThis(); }
};

}  // namespace quill
