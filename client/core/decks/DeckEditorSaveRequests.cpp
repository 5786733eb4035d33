#include "client/core/decks/DeckEditorSaveRequests.h"

#include <utility>

#include "base/JsonLists.h"
#include "client/controller/DialogPopupController.h"
#include "client/controller/MenuEvent.h"
#include "client/core/decks/UserDecksLoader.h"
#include "client/core/decks/UserDecksModel.h"
#include "client/core/servers/ServerConfigData.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"
#include "client/framework/identity/UserEvent.h"
#include "platform/data/Json.h"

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

void DeckEditorSaveRequests::send(json::object deck) {
    changeAccount();
    pause_.reset();
    outbox_.add(std::move(deck));
    process();
}

void DeckEditorSaveRequests::completeBeforeScreenLoad(std::function<void()> callback) {
    waiting_.push_back(std::move(callback));
    process();
}

void DeckEditorSaveRequests::changeAccount() {
    if (!outbox_.changeAccount()) return;
    attempt_.renew();
    isSaving_ = false;
}

void DeckEditorSaveRequests::process() {
    changeAccount();
    if (isSaving_) return;
    cancel(&DeckEditorSaveRequests::process);
    if (outbox_.messages.empty()) {
        for (const auto& callback : std::exchange(waiting_, {})) callback();
        return;
    }
    isSaving_ = true;
    run(attempt_, sendOldest(outbox_.messages.front()));
}

Chain<> DeckEditorSaveRequests::sendOldest(json::object deck) {
    const std::string deckId = toPlainText(platform::member(deck, "deckId"));
    const auto judge = [deckId](const Received& answer) {
        if (answer.text("deckId") != deckId) return Judgement::OTHERS;
        return isFinal(answer.text("error")) ? Judgement::RIGHT : Judgement::WRONG;
    };
    const auto answer = co_await meta_->ask(
        {.route = "saveDeck", .answerRoute = "saveDeckResult", .data = deck, .judge = judge});
    isSaving_ = false;
    if (!answer) {
        restart(pause_.next(), &DeckEditorSaveRequests::process);
        co_return;
    }
    const bool isAskedAgain = takeOut(answer->record("missing"), outbox_.messages.front());
    if (!isAskedAgain) outbox_.messages.pop_front();
    // Somebody has deleted it on another device.
    if (answer->flag("isGone")) decks_->remove(deckId);
    const std::string error = answer->text("error");
    if (error.empty()) onSaved(deckId, answer->whole("saves"));
    outbox_.keep();
    process();
    if (!isAskedAgain && !error.empty()) onRefused(deckId, error);
}

void DeckEditorSaveRequests::onSaved(const std::string& deckId, std::int32_t saves) {
    if (const auto deck = decks_->getDeck(deckId)) deck->saves = saves;
    for (json::object& later : outbox_.messages) {
        if (toPlainText(later["deckId"]) == deckId) later["saves"] = saves;
    }
}

void DeckEditorSaveRequests::onRefused(const std::string& deckId, const std::string& error) {
    // Of a deck that was deleted meanwhile there is nothing to be told.
    if (!decks_->getDeck(deckId)) return;
    if (error == "changed") {
        loader_->refresh();
        dialogs_->basic(localeText("decks.changed"));
    } else {
        BusListener::send(MenuEvent::CRITICAL_FAILURE_REBOOT);
        dialogs_->basic(localeText("decks.refused"));
    }
}

bool DeckEditorSaveRequests::takeOut(const Received& missing, json::object& deck) {
    UserDeck saved;
    saved.load({{"cards", deck.at("cardList")}});
    const auto before = saved.getCardList().size();
    for (const auto& [card, owned] : missing.values()) {
        decks_->constrainQuantity(card, toWhole(owned));
        saved.constrainQuantity(card, toWhole(owned));
    }
    deck["cardList"] = writeList(saved.getCardList());
    return saved.getCardList().size() < before;
}

}  // namespace quill
