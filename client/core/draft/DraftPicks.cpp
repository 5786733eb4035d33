#include "client/core/draft/DraftPicks.h"

#include "client/controller/DialogPopupController.h"
#include "client/controller/MenuEvent.h"
#include "client/controller/StateEvent.h"
#include "client/controller/States.h"
#include "client/core/draft/DraftGroupsModel.h"
#include "client/core/draft/DraftLoader.h"
#include "client/core/draft/UserDraftModel.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"

namespace quill {

INJECTABLE(DraftPicks)

namespace {

bool isEventOver(const std::string& error) { return error.starts_with("event_invalid_"); }

}  // namespace

void DraftPicks::pickFaction(const std::string& faction, const std::string& version,
                             Callback callback) {
    static constexpr Choice FACTION{"draftPickFaction", "draftPickFactionResult", "team",
                                    "draft_teams", true};
    run(choose(FACTION, faction, version, std::move(callback)));
}

void DraftPicks::pickCard(const std::string& card, const std::string& version, Callback callback) {
    static constexpr Choice CARD{"draftPickCard", "draftPickCardResult", "card", "draft_deckList"};
    run(choose(CARD, card, version, std::move(callback)));
}

void DraftPicks::pickDeck(const std::string& deckId, const std::string& version,
                          Callback callback) {
    static constexpr Choice DECK{"tournamentPickDeck", "tournamentPickDeckResult", "deckId",
                                 "draft_deckList"};
    run(choose(DECK, deckId, version, std::move(callback)));
}

Chain<> DraftPicks::choose(const Choice& choice, std::string chosen, std::string version,
                           Callback callback) {
    const auto judge = [isPatient = choice.isPatient](const Received& answer) {
        const std::string error = answer.text("error");
        const bool isKnown = error.empty() || error == "bad_request" || isEventOver(error);
        return isPatient && !isKnown ? Judgement::WRONG : Judgement::RIGHT;
    };
    const auto status = co_await meta_->ask({.route = choice.route,
                                             .answerRoute = choice.answerRoute,
                                             .data = {{choice.name, chosen}},
                                             .judge = judge});
    if (!status) {
        draft_->revertPick(version);
        callback(false);
        co_return;
    }
    const std::string error = status->text("error");
    if (isEventOver(error)) {
        leave(error);
    } else if (!error.empty() || !status->has(choice.expected)) {
        loader_->reset();
        send(MenuEvent::CRITICAL_FAILURE_REBOOT);
    } else {
        draft_->load(*status, version);
        groups_->load(*status, version);
        callback(true);
    }
}

void DraftPicks::leave(const std::string& error) {
    loader_->reset();
    send(StateEvent::SWITCH_STATE, {States::START_SCREEN});
    dialogs_->basic(localeText(error == "event_invalid_paid" ? "tournament.eventOver.paid"
                                                             : "tournament.eventOver.free"));
}

}  // namespace quill
