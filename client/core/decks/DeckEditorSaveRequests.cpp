/*
 * Sends changed decks to the server one at a time, oldest first, from an outbox that follows the
 * account. New saves, account and config changes, the retry timer and finished answers all lead to
 * process(), where isSaving_ prevents a second request beside the first. A deck stays at the front
 * of the outbox while it is under way, so one that got no answer is sent again after a growing
 * pause. Once the outbox is empty, the waiting callbacks run.
 */
#include "client/core/decks/DeckEditorSaveRequests.h"

#include <utility>

#include "client/controller/DialogPopupController.h"
#include "client/controller/MenuEvent.h"
#include "client/core/decks/UserDecksLoader.h"
#include "client/core/decks/UserDecksModel.h"
#include "client/core/servers/ServerConfigData.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"
#include "client/framework/identity/UserEvent.h"

namespace quill {

INJECTABLE(DeckEditorSaveRequests)

namespace {

bool isFinal(std::string_view error) {
    return error.empty() || error == "invalid_deck" || error == "invalid_name" ||
           error == "changed";
}

}  // namespace

void DeckEditorSaveRequests::postConstruct() {
    listen(UserEvent::CHANGED, &DeckEditorSaveRequests::process);
    listen(SERVER_CONFIG_UPDATED, &DeckEditorSaveRequests::process);
}

void DeckEditorSaveRequests::send(wire::SaveDeck deck) {
    changeAccount();
    // A new save is sent without waiting for the retry timer, and the pauses start short again.
    pause_.reset();
    outbox_.add(wire::write(std::move(deck)));
    process();
}

void DeckEditorSaveRequests::completeBeforeScreenLoad(std::function<void()> callback) {
    waiting_.push_back(std::move(callback));
    process();
}

void DeckEditorSaveRequests::changeAccount() {
    if (!outbox_.changeAccount()) return;
    // The request under way belongs to the old account. Its answer must not take a message out of
    // the new outbox, and as it won't reset isSaving_ any more, that is done here.
    attempt_.renew();
    isSaving_ = false;
}

void DeckEditorSaveRequests::process() {
    changeAccount();
    if (isSaving_) return;
    cancel(&DeckEditorSaveRequests::process);
    if (outbox_.messages.empty()) {
        // The list is emptied before the calls, so a callback that registers another one doesn't
        // change the list being walked.
        for (const auto& callback : std::exchange(waiting_, {})) callback();
        return;
    }
    isSaving_ = true;
    run(attempt_, sendOldest(wire::read<wire::SaveDeck>(outbox_.messages.front())));
}

Chain<> DeckEditorSaveRequests::sendOldest(wire::SaveDeck deck) {
    const auto judge = [deckId = deck.deckId](const wire::DeckSaved& answer) {
        // The deck id is what ties an answer to its question.
        if (answer.deckId != deckId) return Judgement::OTHERS;
        return isFinal(answer.error) ? Judgement::RIGHT : Judgement::WRONG;
    };
    const auto answer = co_await meta_->ask(deck, judge);
    isSaving_ = false;
    if (!answer) {
        restart(pause_.next(), &DeckEditorSaveRequests::process);
        co_return;
    }
    json::object& sent = outbox_.messages.front();
    // If cards had to go, the shortened message stays at the front and process() sends it again.
    // With 3 copies in the message and 1 left, 2 are taken out; the next answer with 1 left finds
    // nothing to take, and the message goes.
    const bool isAskedAgain = takeOut(answer->missing.value_or(json::object()), sent);
    if (!isAskedAgain) outbox_.messages.pop_front();
    // Somebody has deleted it on another device.
    if (answer->isGone) decks_->remove(deck.deckId);
    // This has to come before process(), or the next save of the same deck would leave with the
    // old count.
    if (answer->error.empty()) onSaved(*answer);
    outbox_.keep();
    process();
    if (!isAskedAgain && !answer->error.empty()) onRefused(deck.deckId, answer->error);
}

void DeckEditorSaveRequests::onSaved(const wire::DeckSaved& answer) {
    const auto saves = std::int32_t(answer.saves.value_or(0));
    if (const auto deck = decks_->getDeck(answer.deckId)) deck->saves = saves;
    for (json::object& later : outbox_.messages) {
        auto deck = wire::read<wire::SaveDeck>(later);
        if (deck.deckId != answer.deckId) continue;
        deck.saves = saves;
        wire::write(std::move(deck), later);
    }
}

void DeckEditorSaveRequests::onRefused(const std::string& deckId, const std::string& error) {
    // Of a deck that was deleted meanwhile there is nothing to be told.
    if (!decks_->getDeck(deckId)) return;
    if (error == "changed") {
        loader_->refresh();
        dialogs_->basic(localeText("decks.changed"));
    } else {
        // The class's own send(), which takes a deck, hides the inherited one, hence the qualified
        // name.
        BusListener::send(MenuEvent::CRITICAL_FAILURE_REBOOT);
        dialogs_->basic(localeText("decks.refused"));
    }
}

bool DeckEditorSaveRequests::takeOut(const json::object& missing, json::object& message) {
    auto deck = wire::read<wire::SaveDeck>(message);
    UserDeck saved;
    saved.getCardList() = deck.cardList.value_or(std::vector<std::string>());
    const auto before = saved.getCardList().size();
    for (const auto& [card, owned] : missing) {
        decks_->constrainQuantity(card, toWhole(owned));
        saved.constrainQuantity(card, toWhole(owned));
    }
    deck.cardList = saved.getCardList();
    wire::write(std::move(deck), message);
    return saved.getCardList().size() < before;
}

}  // namespace quill
