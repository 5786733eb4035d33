/*
 * Takes results of tournament matches from the socket and turns them into model updates and
 * popups. The run list and the achievements are updated as soon as the news arrives, while the
 * windows are handed to the post-match popup sequence. A finished run is redeemed only after the
 * player closes its window.
 */
#include <algorithm>
#include <cstdint>

#include "client/controller/BusDispatcher.h"
#include "client/controller/DialogPopupController.h"
#include "client/controller/WindowController.h"
#include "client/core/achievements/AchievementProgress.h"
#include "client/core/draft/DraftGroupsModel.h"
#include "client/core/draft/RedeemCompleteDraft.h"
#include "client/core/draft/UserDraftModel.h"
#include "client/core/match/PopupSequenceController.h"
#include "client/framework/sockets/SocketService.h"
#include "wire/messages/Tournaments.h"

namespace quill {

/// Shows how a match has changed the player's run, and takes the prize when that is over.
class DraftResultsReceiver : public BusDispatcher {
public:
    void postConstruct();

private:
    void onResult(const wire::DraftResult& result);
    void onWins(const wire::TournamentWins& news);
    void show(const wire::DraftResult& result);

    Inject<AchievementProgress> achievements_;
    Inject<DialogPopupController> dialogs_;
    Inject<DraftGroupsModel> groups_;
    Inject<PopupSequenceController> popups_;
    Inject<RedeemCompleteDraft> redeem_;
    Inject<SocketService> socket_;
    Inject<UserDraftModel> draft_;
    Inject<WindowController> windows_;
};

INJECTABLE(DraftResultsReceiver)

void DraftResultsReceiver::postConstruct() {
    socket_->addListener(life_, this, &DraftResultsReceiver::onResult);
    socket_->addListener(life_, this, &DraftResultsReceiver::onWins);
}

void DraftResultsReceiver::onWins(const wire::TournamentWins& news) {
    // Replaces the count instead of adding to it, so hearing the same news twice does no harm.
    draft_->gamesWonThisEvent = std::int32_t(news.wins);
}

void DraftResultsReceiver::onResult(const wire::DraftResult& result) {
    groups_->loadFromGameComplete(result);
    // An uncounted match leaves here, before the achievements and the result window.
    if (result.isUncounted) {
        return popups_->show(PostMatchPopup::DRAFT_RESULTS,
                             [this] { dialogs_->basic(localeText("tournament.uncounted")); });
    }
    if (isRunComplete(result)) {
        // isRunComplete takes missing results as none, so a limit of 0 can end a run without them;
        // hence the fallback. Results of true, false, true give 2 wins.
        const auto wins = result.gameResults ? std::ranges::count(*result.gameResults, true) : 0;
        achievements_->draftComplete(std::int32_t(wins));
    }
    // The result is copied, since the popup may open after the message is gone.
    popups_->show(PostMatchPopup::DRAFT_RESULTS, [this, result] { show(result); });
}

void DraftResultsReceiver::show(const wire::DraftResult& result) {
    const bool isOver = isRunComplete(result);
    const auto popup = windows_->showWindow(isOver ? Windows::DRAFT_COMPLETE : Windows::DRAFT_MATCH,
                                            DataMap::with("draft", result));
    if (!isOver) return;
    popup->events().listen(WindowResult::CLOSED, life_,
                           [this, id = result.groupId] { redeem_->execute(id); });
}

}  // namespace quill
