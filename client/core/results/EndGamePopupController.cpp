#include "client/core/results/EndGamePopupController.h"

#include "base/ServerLoaded.h"
#include "client/controller/WindowController.h"
#include "client/core/results/MatchResultEvent.h"
#include "client/core/results/PopupSequenceController.h"
#include "platform/data/Json.h"

namespace quill {

INJECTABLE(EndGamePopupController)

void EndGamePopupController::postConstruct() {
    listen(MatchResultEvent::SHOW, &EndGamePopupController::onResult);
}

void EndGamePopupController::onResult(const json::object& result) {
    const std::string match = toPlainText(platform::member(result, "matchId"));
    if (!match.empty() && !shown_.insert(match).second) return;
    sequence_->start();
    sequence_->show(PostMatchPopup::VICTORY, [this, result] {
        const auto data = std::make_shared<DataMap>();
        data->set("result", result);
        windows_->showWindow(Windows::END_OF_GAME, data);
    });
}

}  // namespace quill
