#pragma once

#include <set>
#include <string>

#include "base/BusListener.h"
#include "platform/data/JsonFwd.h"

namespace quill {

class PopupSequenceController;
class WindowController;

/// Opens the window at the end of a match, once for each match.
class EndGamePopupController : public BusListener {
public:
    void postConstruct();

private:
    void onResult(const json::object& result);

    Inject<PopupSequenceController> sequence_;
    Inject<WindowController> windows_;
    std::set<std::string> shown_;  // ids of matches
};

}  // namespace quill
