#include "client/core/draft/RedeemCompleteDraft.h"

#include "client/controller/DialogPopupController.h"
#include "client/controller/View.h"
#include "client/controller/WindowEvent.h"
#include "client/core/draft/DraftLoader.h"
#include "client/core/matchmaking/StartMatchModel.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"

namespace quill {

INJECTABLE(RedeemCompleteDraft)
INJECTABLE(DraftForfeit)

namespace {
constexpr const char* REDEEM = "completeDraft";
}

void RedeemCompleteDraft::execute(std::int32_t groupId) { begin(REDEEM, groupId); }
void RedeemCompleteDraft::withdraw(const std::string& groupId) {
    begin("forfeitDraft", json::value(groupId));
}

void RedeemCompleteDraft::begin(const char* route, json::value groupId) {
    if (beginLoadingForThis()) run(end(route, std::move(groupId)), [this] { endLoadingForThis(); });
}

Chain<> RedeemCompleteDraft::end(std::string route, json::value groupId) {
    const auto isRefused = [](const Received& reply) { return reply.text("status") == "error"; };
    // The last match may yet have to be counted. Who can't withdraw now can't in a moment either.
    const bool isPatient = route == REDEEM;
    const auto judge = [=](const Received& reply) {
        return isPatient && isRefused(reply) ? Judgement::WRONG : Judgement::RIGHT;
    };
    const auto answer = co_await meta_->ask({.route = route,
                                             .answerRoute = "completeDraftResult",
                                             .data = {{"groupId", std::move(groupId)}},
                                             .judge = judge});
    if (!answer) co_return;
    if (isRefused(*answer)) co_return dialogs_->connectionError();
    loader_->reset();
    loader_->loadAnew();
    if (answer->flag("alreadyDone")) dialogs_->basic(localeText("dialog.draft.alreadyDone"));
    if (answer->has("paidBack")) {
        dialogs_->basic(localeText("tournament.eventOver." + answer->text("paidBack")));
    }
}

void DraftForfeit::execute(const std::string& groupId) {
    const auto question = dialogs_->confirmWithKeys(
        "dialog.forfeitDraft.body", "dialog.forfeitDraft.cancel", "dialog.forfeitDraft.confirm",
        DialogPopupController::loss());
    question->events().listen(WindowResult::CONFIRMED, life_, [this, groupId] {
        matches_->cancelRealtimeQueue();
        redeem_->withdraw(groupId);
    });
}

}  // namespace quill
