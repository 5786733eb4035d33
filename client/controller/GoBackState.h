#pragma once

#include <string>
#include <vector>

#include "base/BusListener.h"

namespace quill {

struct StateChange;

/// Remembers the screens that the player came through, and goes one back.
class GoBackState : public BusListener {
public:
    void postConstruct();

    const std::vector<std::string>& stack() const { return stack_; }

private:
    void onLoaded(const StateChange& change);
    void onBack();
    void onCancelled();
    void onDisplayed();
    void stopWaiting();

    std::vector<std::string> stack_;
    std::string target_;  // of the step back that runs
};

}  // namespace quill
