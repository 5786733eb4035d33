/*
 * Queues the popup that closes a match when its result arrives on the bus. The id of a shown match
 * is kept in shown_, and the window itself opens from a callback given to the popup sequence.
 */
#include "core/game/gameplay/turns/live/EndGamePopupController.h"

#include "controller/window/WindowController.h"
#include "core/game/gameplay/turns/live/MatchResultEvent.h"
#include "core/game/gameplay/turns/live/PopupSequenceController.h"
#include "framework/util/ServerLoaded.h"
#include "platform/data/Json.h"

namespace client {

INJECTABLE(EndGamePopupController)

void EndGamePopupController::postConstruct() {
    listen(MatchResultEvent::SHOW, &EndGamePopupController::onResult);
}

void EndGamePopupController::onResult(const json::object& result) {
    const std::string match = toPlainText(platform::member(result, "matchId"));
    // The insert fails for an id seen before, so a repeated result is dropped. A result without an
    // id isn't remembered and gets through each time.
    if (!match.empty() && !shown_.insert(match).second) return;
    sequence_->start();
    // The result is captured by copy because the reference may be gone when the sequence calls
    // back.
    sequence_->show(PostMatchPopup::VICTORY, [this, result] {
        const auto data = std::make_shared<DataMap>();
        data->set("result", result);
        windows_->showWindow("EndOfGamePopup", data);
    });
}

}  // namespace client
