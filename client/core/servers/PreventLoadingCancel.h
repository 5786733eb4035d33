#pragma once

#include "base/Inject.h"

namespace quill {

class MatchLoadingModel;

/// Whether the change of screens must not be cancelled: others say so, and the tutorial's matches
/// always load to their end.
class PreventLoadingCancel {
public:
    bool noCancel() const;
    void setNoCancel(bool flag) { flag_ = flag; }

private:
    Inject<MatchLoadingModel> matchLoading_;
    bool flag_ = false;
};

}  // namespace quill
