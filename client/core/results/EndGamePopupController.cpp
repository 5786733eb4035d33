#include <set>
#include <string>

#include "base/BusListener.h"
#include "client/controller/WindowController.h"
#include "client/core/match/MatchActivity.h"
#include "client/core/match/MatchResultEvent.h"
#include "client/core/match/PopupSequenceController.h"
#include "platform/tween/Clock.h"
#include "rules/play/turns/VictoryEvent.h"
#include "wire/messages/Match.h"

namespace quill {

/// Opens the window at the end of a match, once for each match.
class EndGamePopupController : public BusListener {
public:
    void postConstruct();

private:
    void onOver();
    void onResult(const wire::MatchRedeemed& result);
    void show(const wire::MatchRedeemed& result);

    Inject<MatchActivity> activity_;
    Inject<PopupSequenceController> sequence_;
    Inject<platform::Clock> clock_;
    Inject<WindowController> windows_;
    std::set<std::string> shown_;  // ids of matches
    double overSince_ = -1e9;      // seconds
};

INJECTABLE(EndGamePopupController)

void EndGamePopupController::postConstruct() {
    listen(MatchResultEvent::SHOW, &EndGamePopupController::onResult);
    listen(VictoryEvent::FINALIZED, &EndGamePopupController::onOver);
}

void EndGamePopupController::onOver() { overSince_ = clock_->seconds(); }

void EndGamePopupController::onResult(const wire::MatchRedeemed& result) {
    if (shown_.insert(result.matchId).second) show(result);
}

/// Nobody wants to miss how the castle falls. And what has begun before somebody gave up, as a card
/// and the trap that it springs, is seen to its end, or it would lie upon the result.
void EndGamePopupController::show(const wire::MatchRedeemed& result) {
    constexpr double FALL = 1.5, LONGEST = 10, A_MOMENT = 0.1;
    const double wait = activity_->isResting() ? FALL : LONGEST;
    if (clock_->seconds() < overSince_ + wait) {
        return after(A_MOMENT, &EndGamePopupController::show, result);
    }
    sequence_->start(result.matchId);
    sequence_->show(PostMatchPopup::VICTORY, [this, result] {
        const auto data = std::make_shared<DataMap>();
        data->set("result", result);
        windows_->showWindow(Windows::END_OF_GAME, data);
    });
}

}  // namespace quill
