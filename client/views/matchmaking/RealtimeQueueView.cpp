#include "client/views/matchmaking/RealtimeQueueView.h"

#include <fmt/core.h>

#include "client/core/matchmaking/StartMatchEvent.h"
#include "client/core/matchmaking/StartRealTimeMatch.h"
#include "client/ui/button/BitmapTextButton.h"
#include "rules/match/MatchModel.h"

namespace quill {

INJECTABLE(RealtimeQueueView)

namespace {

std::string clockText(std::int32_t seconds) {
    return fmt::format("{:02}:{:02}", seconds / 60, seconds % 60);
}

}  // namespace

void RealtimeQueueView::init() { preloadBackground("background/queue_popup_3.png"); }

void RealtimeQueueView::compose() {
    composeWithoutBlur(Shrouds::STANDARD);
    ignoreShroud();
    const std::string& opponent = match_->opponent();
    const bool isForAnybody = opponent.empty() || opponent == MatchModel::MATCHMAKING;
    const std::string whom = isForAnybody ? "" : ".friend";
    centre(addText(localeText("queue.title" + whom), 0, -14, {.size = 36, .width = 540}));
    centre(addText(localeText("queue.body" + whom), 0, 44, {.size = 24, .width = 500}));
    const auto expected = externalData()->get<std::int32_t>("averageTime");
    if (expected > 0) {
        centre(addText(localeText("queue.expected", {clockText(expected)}), 0, 109, {.size = 22}));
    }
    time_ = centre(addText({}, 0, 144, {.size = 26, .width = 500}));
    showTime();
    addButton("confirmWindowCancel", localeText("queue.cancel"), -76, 184,
              {.sound = ClickSounds::NONE}, [this] { cancel(); });
}

void RealtimeQueueView::showTime() {
    time_->setText(localeText("queue.searchingTime", {clockText(match_->timeInQueue())}));
    after(1, &RealtimeQueueView::showTime);
}

void RealtimeQueueView::cancel() {
    send(StartMatchEvent::CANCEL_WAITING);
    closeWithSound();
}

}  // namespace quill
