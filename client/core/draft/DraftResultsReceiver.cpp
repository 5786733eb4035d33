#include "client/core/draft/DraftResultsReceiver.h"

#include <algorithm>

#include "client/controller/DialogPopupController.h"
#include "client/controller/WindowController.h"
#include "client/core/achievements/AchievementProgress.h"
#include "client/core/draft/DraftGroupsModel.h"
#include "client/core/draft/RedeemCompleteDraft.h"
#include "client/core/draft/UserDraftModel.h"
#include "client/core/results/PopupSequenceController.h"
#include "client/framework/sockets/SocketService.h"

namespace quill {

INJECTABLE(DraftResultsReceiver)

void DraftResultsReceiver::postConstruct() {
    socket_->addListener(wire::DraftResult::ROUTE, life_, this, &DraftResultsReceiver::onResult);
    socket_->addListener(life_, this, &DraftResultsReceiver::onWins);
}

void DraftResultsReceiver::onWins(const wire::TournamentWins& news) {
    draft_->gamesWonThisEvent = std::int32_t(news.wins);
}

void DraftResultsReceiver::onResult(const platform::Message& message) {
    const Received result(message);
    groups_->loadFromGameComplete(result);
    if (result.flag("isUncounted")) {
        return popups_->show(PostMatchPopup::DRAFT_RESULTS,
                             [this] { dialogs_->basic(localeText("tournament.uncounted")); });
    }
    const auto games = readGameResults(result);
    if (isRunComplete(result, games)) {
        achievements_->draftComplete(std::int32_t(std::ranges::count(games, true)));
    }
    popups_->show(PostMatchPopup::DRAFT_RESULTS, [this, result] { show(result); });
}

void DraftResultsReceiver::show(const Received& result) {
    const auto data = std::make_shared<DataMap>();
    data->set("draft", result);
    if (!isRunComplete(result, readGameResults(result))) {
        windows_->showWindow(Windows::DRAFT_MATCH, data);
        return;
    }
    const auto popup = windows_->showWindow(Windows::DRAFT_COMPLETE, data);
    popup->events().listen(WindowResult::CLOSED, life_,
                           [this, id = result.whole("groupId")] { redeem_->execute(id); });
}

}  // namespace quill
