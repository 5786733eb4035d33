#pragma once

#include <string>

#include "base/BusListener.h"

namespace quill {

/// Which match is on its way to the screen.
class MatchLoadingModel : public BusListener {
public:
    /// Empty when none is any more.
    void setLoadingMatch(const std::string& id);
    const std::string& loadingMatch() const { return loadingMatch_; }

    bool isLoadingNuxMatch = false;  // the first one of the tutorial

private:
    std::string loadingMatch_;
};

}  // namespace quill
