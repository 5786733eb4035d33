#pragma once

#include <string>

#include "client/ui/button/Button.h"
#include "client/views/store/EventLooks.h"

namespace quill {

class SoundSystem;
class WindowController;

/// The banner of the event that is on, with who has come for it. A tap tells more.
class StoreEventView : public Button {
public:
    explicit StoreEventView(std::string version) : version_(std::move(version)) {}
    void postConstruct();

private:
    /// Again every second.
    void show();
    void fill(const EventLooks::Banner& banner);

    Inject<EventLooks> looks_;
    Inject<SoundSystem> sound_;
    Inject<WindowController> windows_;
    Inject<platform::Tweener> tweener_;
    std::string version_;
    std::string shown_;  // an event
    const char* window_ = nullptr;
    std::shared_ptr<Group> content_;
    std::shared_ptr<platform::Text> second_;
};

}  // namespace quill
