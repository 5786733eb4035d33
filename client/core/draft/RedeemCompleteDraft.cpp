/*
 * Ends a tournament run at the server, either a complete one or one the player forfeits after
 * confirming. Both go through end, which treats them differently only in how patient it is with a
 * refusal. On success the known status is dropped and asked for again, and dialogs tell of special
 * outcomes.
 */
#include "client/core/draft/RedeemCompleteDraft.h"

#include "client/controller/DialogPopupController.h"
#include "client/controller/View.h"
#include "client/controller/WindowEvent.h"
#include "client/core/draft/DraftLoader.h"
#include "client/core/matchmaking/StartMatchModel.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"
#include "wire/messages/Tournaments.h"

namespace quill {

INJECTABLE(RedeemCompleteDraft)
INJECTABLE(DraftForfeit)

void RedeemCompleteDraft::execute(std::int32_t groupId) {
    runAlone(end(wire::CompleteDraft{groupId}));
}
void RedeemCompleteDraft::withdraw(const std::string& groupId) {
    runAlone(end(wire::ForfeitDraft{groupId}));
}

template <class Question>
Chain<> RedeemCompleteDraft::end(Question question) {
    constexpr std::string_view REFUSED = "error";
    // The last match may yet have to be counted. Who can't withdraw now can't in a moment either.
    constexpr bool isPatient = std::is_same_v<Question, wire::CompleteDraft>;
    const auto judge = [=](const wire::DraftCompleted& reply) {
        // A refused CompleteDraft is judged WRONG; a refused ForfeitDraft is judged RIGHT and so
        // reaches the error dialog below.
        return isPatient && reply.status == REFUSED ? Judgement::WRONG : Judgement::RIGHT;
    };
    const auto answer = co_await meta_->ask(std::move(question), judge);
    if (!answer) co_return;
    if (answer->status == REFUSED) co_return dialogs_->connectionError();
    // Without the reset, isLoaded would stay true on the old status if the new one fails to
    // arrive.
    loader_->reset();
    loader_->loadAnew();
    if (answer->alreadyDone == true) dialogs_->basic(localeText("dialog.draft.alreadyDone"));
    // paidBack is the end of the text key: "paid" gives "tournament.eventOver.paid".
    if (answer->paidBack) dialogs_->basic(localeText("tournament.eventOver." + *answer->paidBack));
}

void DraftForfeit::execute(const std::string& groupId) {
    const auto question =
        dialogs_->confirmWithKeys("dialog.forfeitDraft.body", "dialog.forfeitDraft.cancel",
                                  "dialog.forfeitDraft.confirm", DialogPopupController::loss());
    question->events().listen(WindowResult::CONFIRMED, life_, [this, groupId] {
        // Leaves the queue first, so that no match is sought for a run that is being given up.
        matches_->cancelRealtimeQueue();
        redeem_->withdraw(groupId);
    });
}

}  // namespace quill
