/*
 * Sends a pick of faction, card or deck to the server and acts on the answer. The three public
 * methods differ only in the question and in the field the answer must have; tell shows the wait
 * and runs choose, which does the rest. A good answer refreshes both draft models and reports
 * true. The callback isn't called when the flow goes to the start screen or to a reboot.
 * isAwaited_ links the waiting player with the running chain, so that leaving steers choose to its
 * way out.
 */
#include "client/core/draft/DraftPicks.h"

#include <utility>

#include "base/AnswerOf.h"
#include "client/controller/AnswerWait.h"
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

void DraftPicks::postConstruct() { listen(AnswerWait::LEFT, &DraftPicks::onLeft); }

void DraftPicks::pickFaction(const std::string& faction, const std::string& version,
                             Callback callback) {
    tell(choose(wire::PickFaction{faction}, &wire::DraftStatus::draft_teams, version,
                std::move(callback)));
}

void DraftPicks::pickCard(const std::string& card, const std::string& version, Callback callback) {
    tell(choose(wire::PickCard{card}, &wire::DraftStatus::draft_deckList, version,
                std::move(callback)));
}

void DraftPicks::pickDeck(const std::string& deckId, const std::string& version,
                          Callback callback) {
    tell(choose(wire::PickDeck{deckId}, &wire::DraftStatus::draft_deckList, version,
                std::move(callback)));
}

void DraftPicks::tell(Chain<> choice) {
    isAwaited_ = true;
    wait_->begin();
    run(std::move(choice), [this] {
        isAwaited_ = false;
        wait_->end();
    });
}

/// Nothing more is asked, and the steps below lead out.
void DraftPicks::onLeft() {
    // The flag is cleared first, so that choose, resuming without an answer, reverts the pick
    // instead of looking again. The status route is in the list because that second look asks
    // through DraftLoader.
    if (!std::exchange(isAwaited_, false)) return;
    for (const char* route : {wire::PickFaction::ROUTE, wire::PickCard::ROUTE,
                              wire::PickDeck::ROUTE, wire::GetDraftStatus::ROUTE}) {
        meta_->onSuccess(route);
    }
}

template <class Pick>
Chain<> DraftPicks::choose(Pick pick, Expected expected, std::string version, Callback callback) {
    // Errors that aren't known may pass.
    constexpr bool isPatient = std::is_same_v<Pick, wire::PickFaction>;
    const auto judge = [](const wire::DraftStatus& answer) {
        const std::string& error = answer.error;
        // With an unlisted error, say "busy", a faction pick is judged WRONG; a card pick is
        // judged RIGHT and ends in the reboot below.
        const bool isKnown = error.empty() || error == "bad_request" || isEventOver(error);
        return isPatient && !isKnown ? Judgement::WRONG : Judgement::RIGHT;
    };
    const auto status = co_await meta_->ask(std::move(pick), judge, {.looksAgain = true});
    if (!status) {
        const auto offer = [this] {
            return std::tuple(draft_->getFactionPicks(), draft_->getCardPicks(),
                              draft_->isWaitingForConstructedDeck());
        };
        // The tuple stores values, not references, so the status that look loads can't change it.
        const auto before = offer();
        const auto look = [&](auto done) { loader_->load(version, done); };
        // The server may have taken it all the same. Who doesn't wait for that, or can't be told
        // what is on offer now, comes back later.
        if (isAwaited_ && co_await answerOf<bool>(look)) {
            // An unchanged offer means the pick wasn't taken. A changed one needs no message, but
            // the callback hears false in both cases.
            if (offer() == before) dialogs_->connectionError();
            co_return callback(false);
        }
        draft_->revertPick(version);
        co_return goToStart();
    }
    const std::string& error = status->error;
    if (isEventOver(error)) {
        leave(error);
    } else if (!error.empty() || !((*status).*expected)) {
        // An answer without the expected list is treated like an unknown error; an empty list
        // still counts as present.
        loader_->reset();
        send(MenuEvent::CRITICAL_FAILURE_REBOOT);
    } else {
        draft_->load(*status, version);
        groups_->load(*status, version);
        callback(true);
    }
}

void DraftPicks::goToStart() {
    loader_->reset();
    send(StateEvent::SWITCH_STATE, {States::START_SCREEN});
}

void DraftPicks::leave(const std::string& error) {
    goToStart();
    // Any ending but "paid" gets the text for free entries.
    dialogs_->basic(localeText(error == "event_invalid_paid" ? "tournament.eventOver.paid"
                                                             : "tournament.eventOver.free"));
}

}  // namespace quill
