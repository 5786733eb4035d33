#pragma once

#include <optional>

#include "base/BusListener.h"
#include "platform/data/Geometry.h"
#include "rules/play/show/GoldFeedback.h"

namespace platform {
class Image;
}

namespace quill {

class CurrentPlayer;
class Drawer;
class GameView;
class Group;
class SoundSystem;
class ViewController;
class WorldDisplay;

/// Lets coins fly over the screen of the match, one after the other.
class ScreenGoldFeedback : public GoldFeedback, public BusListener {
public:
    void postConstruct();
    void play(const CoinFlight& flight, std::function<void()> coin, Done done) override;

private:
    struct Flight {
        std::shared_ptr<Group> coins;
        std::int32_t left = 0;  // coins that have yet to arrive
        std::function<void()> coin;
        Done done;
    };
    using FlightPtr = std::shared_ptr<Flight>;

    /// On the stage; none when the purse isn't shown.
    std::optional<platform::Point> target(const GameView& screen, const CoinFlight& flight) const;
    std::optional<platform::Point> origin(const GameView& screen, const CoinFlight& flight) const;
    void start(const FlightPtr& flight, platform::Point from, platform::Point to);
    void arrive(const FlightPtr& flight, platform::Image& coin);
    void finish(const FlightPtr& flight);
    void cancelAll();

    Inject<CurrentPlayer> player_;
    Inject<Drawer> drawer_;
    Inject<SoundSystem> sound_;
    Inject<ViewController> views_;
    Inject<WorldDisplay> world_;
    std::vector<FlightPtr> flights_;
};

}  // namespace quill
