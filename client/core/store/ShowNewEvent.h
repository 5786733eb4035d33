#pragma once

#include <string>

#include "base/Inject.h"

namespace quill {

class PopupSequenceController;
class ServerClock;
class SpecialEventModel;
class SpecialEventPopupTracking;
class StoreEventModel;
class TutorialProgress;
class User;
class WindowController;

/// Tells players who come to the start screen of an event that they haven't seen yet, one at most.
/// Who is new has enough to look at.
class ShowNewEvent {
public:
    /// False when there is nothing to tell.
    bool execute(const std::string& version);

private:
    bool isForThisPlayer() const;

    Inject<PopupSequenceController> popups_;
    Inject<ServerClock> clock_;
    Inject<SpecialEventModel> specialEvents_;
    Inject<SpecialEventPopupTracking> seen_;
    Inject<StoreEventModel> storeEvents_;
    Inject<TutorialProgress> lessons_;
    Inject<User> user_;
    Inject<WindowController> windows_;
};

}  // namespace quill
