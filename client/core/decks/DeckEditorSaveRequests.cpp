#include "client/core/decks/DeckEditorSaveRequests.h"

#include <algorithm>
#include <utility>

#include "base/JsonLists.h"
#include "client/controller/DialogPopupController.h"
#include "client/controller/MenuEvent.h"
#include "client/core/account/User.h"
#include "client/core/decks/UserDecksModel.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"
#include "client/framework/identity/UserEvent.h"

namespace quill {

INJECTABLE(DeckEditorSaveRequests)

namespace {

constexpr double SLOWER = 1.5;
constexpr double LONGEST_DELAY = 64;  // seconds

bool isFinal(std::string_view error) {
    return error.empty() || error == "invalid_deck" || error == "invalid_name";
}

}  // namespace

void DeckEditorSaveRequests::postConstruct() {
    listen(UserEvent::CHANGED, &DeckEditorSaveRequests::onUserChanged);
}

void DeckEditorSaveRequests::send(json::object deck) {
    retryDelay_ = 1;
    backlog_.push_back({user_->userId(), std::move(deck)});
    process();
}

void DeckEditorSaveRequests::completeBeforeScreenLoad(std::function<void()> callback) {
    waiting_.push_back(std::move(callback));
    process();
}

// What another account has changed waits until that is back.
void DeckEditorSaveRequests::onUserChanged() {
    attempt_.renew();
    isSaving_ = false;
    process();
}

void DeckEditorSaveRequests::process() {
    if (isSaving_) return;
    cancel(&DeckEditorSaveRequests::process);
    const auto oldest = std::ranges::find(backlog_, user_->userId(), &Save::user);
    if (oldest == backlog_.end()) {
        for (const auto& callback : std::exchange(waiting_, {})) callback();
        return;
    }
    isSaving_ = true;
    run(attempt_, sendOldest(*oldest));
}

Chain<> DeckEditorSaveRequests::sendOldest(Save save) {
    const std::string deckId(save.deck.at("deckId").get_string());
    const auto judge = [deckId](const Received& answer) {
        if (answer.text("deckId") != deckId) return Judgement::OTHERS;
        return isFinal(answer.text("error")) ? Judgement::RIGHT : Judgement::WRONG;
    };
    const auto answer = co_await meta_->ask(
        {.route = "saveDeck", .answerRoute = "saveDeckResult", .data = save.deck, .judge = judge});
    isSaving_ = false;
    if (!answer) {
        retryDelay_ = std::min(retryDelay_ * SLOWER, LONGEST_DELAY);
        restart(retryDelay_, &DeckEditorSaveRequests::process);
        co_return;
    }
    const auto sent = std::ranges::find(backlog_, save.user, &Save::user);
    if (takeOut(answer->record("missing"), sent->deck)) co_return process();
    backlog_.erase(sent);
    process();
    // Of a deck that was deleted meanwhile there is nothing to be told.
    const bool isRefused = !answer->text("error").empty();
    if (!isRefused || !decks_->getDeck(deckId)) co_return;
    BusListener::send(MenuEvent::CRITICAL_FAILURE_REBOOT);
    dialogs_->basic(localeText("decks.refused"));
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
