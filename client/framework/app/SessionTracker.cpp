#include <cstdint>
#include <optional>

#include "base/BusListener.h"
#include "client/framework/app/SessionEvent.h"
#include "platform/app/NativeStage.h"
#include "platform/tween/Clock.h"

namespace quill {

/// Announces a new session at the start, and when the player comes back after a long time.
class SessionTracker : public BusListener {
public:
    void postConstruct();

private:
    void onActivate();
    void onDeactivate();
    void announce();
    std::int64_t now() const;  // milliseconds since the start
    bool isLately(std::optional<std::int64_t> time) const;

    Inject<platform::Clock> clock_;
    Inject<platform::NativeStage> stage_;
    std::optional<std::int64_t> deactivated_;
    std::optional<std::int64_t> announced_;
};

INJECTABLE(SessionTracker)

namespace {

constexpr std::int64_t RESET_TIME = 900'000;  // milliseconds
constexpr double A_MOMENT = 0.5;              // seconds

}  // namespace

void SessionTracker::postConstruct() {
    stage_->listen(platform::StageEvent::ACTIVATED, life_, this, &SessionTracker::onActivate);
    stage_->listen(platform::StageEvent::DEACTIVATED, life_, this, &SessionTracker::onDeactivate);
    onActivate();
}

std::int64_t SessionTracker::now() const { return clock_->microseconds() / 1000; }

bool SessionTracker::isLately(std::optional<std::int64_t> time) const {
    return time && now() - *time <= RESET_TIME;
}

void SessionTracker::onActivate() {
    if (isLately(deactivated_) || isLately(announced_)) return;
    restart(A_MOMENT, &SessionTracker::announce);
}

void SessionTracker::onDeactivate() { deactivated_ = now(); }

void SessionTracker::announce() {
    send(SessionEvent::NEW_SESSION);
    announced_ = now();
}

}  // namespace quill
