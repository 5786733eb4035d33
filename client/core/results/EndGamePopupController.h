#pragma once

#include <set>
#include <string>

#include "base/BusListener.h"
#include "platform/data/JsonFwd.h"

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
    void onResult(const json::object& result);
    void show(const json::object& result);

    Inject<PopupSequenceController> sequence_;
    Inject<platform::Clock> clock_;
    Inject<WindowController> windows_;
    std::set<std::string> shown_;  // ids of matches
    double overSince_ = -1e9;      // seconds
};

}  // namespace quill
