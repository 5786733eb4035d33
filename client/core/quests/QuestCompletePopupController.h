#pragma once

#include <set>
#include <string>

#include "base/BusListener.h"
#include "base/Received.h"

namespace quill {

class CallbackAfterLoads;
class PopupSequenceController;
class WindowController;

/// Celebrates each quest that is done, one after the other and never in the midst of a match. The
/// server tells of it after each login until it was seen.
class QuestCompletePopupController : public BusListener {
public:
    void postConstruct();
    void show(const Received& quest);

private:
    void open(const Received& quest);
    void forget();

    Inject<CallbackAfterLoads> loads_;
    Inject<PopupSequenceController> sequence_;
    Inject<WindowController> windows_;
    // By the keys of their messages.
    std::set<std::string> waiting_;
    std::set<std::string> seen_;
};

}  // namespace quill
