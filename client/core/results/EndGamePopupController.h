#pragma once

#include <set>
#include <string>

#include "base/BusListener.h"
#include "wire/messages/Match.h"

namespace platform {
class Clock;
}

namespace quill {

class PopupSequenceController;
class WindowController;

/// Opens the window at the end of a match, once for each match.
class EndGamePopupController : public BusListener {
public:
    void postConstruct();

private:
    void onOver();
    void onResult(const wire::MatchRedeemed& result);
    void show(const wire::MatchRedeemed& result);

    Inject<PopupSequenceController> sequence_;
    Inject<platform::Clock> clock_;
    Inject<WindowController> windows_;
    std::set<std::string> shown_;  // ids of matches
    double overSince_ = -1e9;      // seconds
};

}  // namespace quill
