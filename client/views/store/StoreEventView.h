#pragma once

#include <string>

#include "client/ui/button/Button.h"

namespace quill {

class EventLooks;
class LocalizationRepository;
class Performers;
class ServerClock;
class SoundSystem;
class SpecialEventModel;
class StoreEventModel;
class TimerDisplay;
class WindowController;

/// The banner of the event that is on, with who has come for it. A tap tells more.
class StoreEventView : public Button {
public:
    explicit StoreEventView(std::string version) : version_(std::move(version)) {}
    void postConstruct();

private:
    struct Banner {
        std::string title;
        std::string second;
        std::string bones;
        double scale = 1;
    };
    /// Again every second.
    void show();
    void showStoreEvent(double now);
    void showSpecialEvent(double now);
    void drawBanner(const std::string& event, const Banner& banner);
    std::string timeLeft(double seconds) const;
    void open();

    Inject<EventLooks> looks_;
    Inject<LocalizationRepository> words_;
    Inject<ServerClock> clock_;
    Inject<SoundSystem> sound_;
    Inject<SpecialEventModel> specialEvents_;
    Inject<StoreEventModel> storeEvents_;
    Inject<TimerDisplay> times_;
    Inject<platform::Tweener> tweener_;
    Inject<WindowController> windows_;

    std::string version_;
    std::string shown_;  // an event
    const char* window_ = nullptr;
    std::shared_ptr<Group> content_;
    std::shared_ptr<platform::Text> second_;
};

}  // namespace quill
