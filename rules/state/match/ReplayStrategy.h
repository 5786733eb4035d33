#pragma once

#include "base/Inject.h"

namespace quill {

class MatchModel;

/// Whether the current match is a replay that is being watched.
class ReplayStrategy {
public:
    bool isReplay() const;

private:
    Inject<MatchModel> match_;
};

}  // namespace quill
