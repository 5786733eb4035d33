#pragma once

#include <string>

#include "base/BusListener.h"

namespace quill {

/// Which match is on its way to the screen.
class MatchLoadingModel : public BusListener {
public:
    /// Empty texts when none is any more. The server's name follows the match: it doesn't change
    /// alone.
    void setLoadingMatch(const std::string& id, const std::string& serverName);
    const std::string& loadingMatch() const { return loadingMatch_; }
    const std::string& loadingServerName() const { return loadingServerName_; }

    bool isLoadingNuxMatch = false;  // the first one of the tutorial

private:
    std::string loadingMatch_;
    std::string loadingServerName_;
};

}  // namespace quill
