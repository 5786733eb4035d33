#pragma once

#include <string>

#include "base/Inject.h"

namespace quill {

class PopupSequenceController;
class ServerClock;
class SpecialEventModel;
class SpecialEventPopupTracking;
class StoreEventModel;
class StoreEventPopupTracking;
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
    void open(const char* window, bool isPromotional);

    Inject<PopupSequenceController> popups_;
    Inject<ServerClock> clock_;
    Inject<SpecialEventModel> specialEvents_;
    Inject<SpecialEventPopupTracking> seenSpecialEvents_;
    Inject<StoreEventModel> storeEvents_;
    Inject<StoreEventPopupTracking> seenStoreEvents_;
    Inject<TutorialProgress> lessons_;
    Inject<User> user_;
    Inject<WindowController> windows_;
};

}  // namespace quill
