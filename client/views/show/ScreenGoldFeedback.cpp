/*
 * Lets gold fly over the match screen as single coins. play works out where the coins land and
 * where they start, records a Flight and hands it to start, which gives every coin its own delayed
 * tweens. Each landing goes through arrive, which counts down the Flight's shared left, and the
 * last one leads to finish. cancelAll takes the short way to finish, so the waiting Done is called
 * on that path too.
 */
#include "client/views/show/ScreenGoldFeedback.h"

#include <cmath>

#include "client/controller/ViewController.h"
#include "client/core/board/WorldDisplay.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/ui/Drawer.h"
#include "client/ui/Group.h"
#include "client/views/match/GameView.h"
#include "client/views/sides/HudSide.h"
#include "rules/state/actions/ActionPlaybackEvent.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(ScreenGoldFeedback)

namespace {

using platform::Ease;
using platform::Point;

constexpr double SPACING = 0.1;  // seconds between two coins
constexpr double SPEED = 850;    // design units a second
// With no giver the coins start this far straight above the target: 500 units at SPEED 850 take
// about 0.59 seconds.
constexpr double HEIGHT = 500;   // from where they fall when nobody gives them
constexpr double FADE_IN = 0.06;
constexpr double FADE_OUT = 0.08;
constexpr Point TREASURE{100, 200};  // from the upper corner of the player's side

}  // namespace

void ScreenGoldFeedback::postConstruct() {
    listen(ActionPlaybackEvent::CANCEL, &ScreenGoldFeedback::cancelAll);
    listen(MatchEvent::RESET, &ScreenGoldFeedback::cancelAll);
}

void ScreenGoldFeedback::play(const CoinFlight& flight, std::function<void()> coin, Done done) {
    const auto screen = views_->findView<GameView>();
    const auto to = screen ? target(*screen, flight) : std::nullopt;
    // Without a place to land, or with no coins to send, the base class handles the whole request
    // and no Flight is made.
    if (!to || flight.amount <= 0) return GoldFeedback::play(flight, std::move(coin), done);
    const auto from = origin(*screen, flight).value_or(Point{to->x, to->y - HEIGHT});
    const auto started = std::make_shared<Flight>(
        Flight{screen->addFlightLayer(), flight.amount, std::move(coin), std::move(done)});
    // Recorded before any tween starts, so that cancelAll can find it.
    flights_.push_back(started);
    start(started, from, *to);
}

std::optional<Point> ScreenGoldFeedback::target(const GameView& screen,
                                                const CoinFlight& flight) const {
    if (flight.to) return screen.stageToLocal(world_->feetOn(flight.to->tile()));
    const bool isOwn = flight.owner == player_->id();
    // The two panels are different classes, so the first is converted to HudSide by hand to give
    // both branches one type.
    const std::shared_ptr<HudSide> side =
        isOwn ? std::shared_ptr<HudSide>(screen.find<HudCenterLeftV2>())
              : screen.find<HudCenterRightV2>();
    // A hidden coin counts as none, which sends play to the base class.
    if (!side || !side->getCoin() || !side->getCoin()->visible()) return std::nullopt;
    return screen.stageToLocal(side->getCoin()->middle());
}

std::optional<Point> ScreenGoldFeedback::origin(const GameView& screen,
                                                const CoinFlight& flight) const {
    // A giving piece wins over a tile, and a tile over the treasure corner.
    if (flight.from) return screen.stageToLocal(world_->feetOn(flight.from->tile()));
    if (flight.fromTile) return screen.stageToLocal(world_->feetOn(*flight.fromTile));
    if (!flight.isTreasure) return std::nullopt;
    const auto area = screen.area();
    const bool isOwn = flight.owner == player_->id();
    // The other player's corner is mirrored: in an area 1000 wide starting at 0, own coins start
    // at x 100, the other's at 900.
    return Point{isOwn ? area.x + TREASURE.x : area.x + area.width - TREASURE.x,
                 area.y + TREASURE.y};
}

void ScreenGoldFeedback::start(const FlightPtr& flight, Point from, Point to) {
    const double seconds = std::hypot(to.x - from.x, to.y - from.y) / SPEED;
    for (std::int32_t i = 0; i < flight->left; ++i) {
        const auto coin = flight->coins->add(drawer_->image("goldIconBuilding"), from.x, from.y);
        Group::centre(coin);
        coin->setAlpha(0);
        // Coins share one path and differ in delay alone: the third begins at 0.2 seconds.
        const double begin = i * SPACING;
        tweener_->to(coin, FADE_IN, {{platform::ALPHA, 1}}, {.delay = begin});
        tweener_->to(coin, seconds, {{platform::X, to.x}, {platform::Y, to.y}},
                     {.ease = Ease::SINE_OUT,
                      .delay = begin,
                      .onComplete = life_.guard([this, flight, coin] { arrive(flight, *coin); })});
        // The fade fills the last 0.08 seconds of the way. On a shorter way the difference would
        // be negative, so it is held at 0 and the fade begins with the movement.
        tweener_->to(coin, FADE_OUT, {{platform::ALPHA, 0.2}},
                     {.ease = Ease::SINE_OUT, .delay = begin + std::max(0.0, seconds - FADE_OUT)});
    }
}

void ScreenGoldFeedback::arrive(const FlightPtr& flight, platform::Image& coin) {
    if (flight->left == 0) return;  // cancelled
    coin.removeFromParent(true);
    // Counted down before the sound is chosen, so three coins give tick, tick, end. The coin
    // callback runs before finish, so Done comes after the last payment.
    --flight->left;
    sound_->playInGameSound(flight->left == 0 ? SoundKey::GAIN_GOLD_END : SoundKey::GAIN_GOLD_TICK);
    if (flight->coin) flight->coin();
    if (flight->left == 0) finish(flight);
}

void ScreenGoldFeedback::finish(const FlightPtr& flight) {
    // The reference must not point into flights_, since erase moves and destroys the elements
    // there; callers pass a pointer held elsewhere.
    std::erase(flights_, flight);
    flight->left = 0;
    flight->coins->removeFromParent(true);
    // Done is taken out before it is called, so a second finish on the same Flight can't call it
    // again.
    if (flight->done) std::exchange(flight->done, {})();
}

// Who waits is told all the same, and pays what hasn't arrived.
void ScreenGoldFeedback::cancelAll() {
    // The list is emptied first, so the erase in finish doesn't disturb this loop, and a flight
    // begun by a Done isn't cancelled along with the old ones.
    for (const FlightPtr& flight : std::exchange(flights_, {})) finish(flight);
}

}  // namespace quill
