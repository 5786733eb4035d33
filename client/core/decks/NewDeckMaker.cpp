/*
 * Leads from the wish for a new deck to the opened deck: the number of decks is checked before the
 * window opens, and the chosen factions then go to the server. The deck is added here only from
 * its answer.
 */
#include "client/core/decks/NewDeckMaker.h"

#include "client/controller/DialogPopupController.h"
#include "client/controller/WindowController.h"
#include "client/core/content/MetaGameConfig.h"
#include "client/core/currencies/UserStoreTrackingModel.h"
#include "client/core/decks/AskForChange.h"
#include "client/core/decks/UserDecksLoader.h"
#include "client/core/decks/UserDecksModel.h"

namespace quill {

INJECTABLE(NewDeckMaker)

void NewDeckMaker::makeNew() {
    if (hasRoom()) windows_->showWindow(Windows::NEW_DECK);
}

bool NewDeckMaker::hasRoom() {
    const auto count = std::ssize(decks_->all());
    const std::int32_t slots = tracking_->deckSlots();  // 0: not known
    if (slots == 0 || count < slots) return true;
    // With a maximum of 20, a player with 20 decks hears that this is the total; one with 8 decks
    // and 8 slots hears of the slots.
    dialogs_->basic(
        count >= config_->maxDeckSlots
            ? localeText("dialog.maxDecksTotal", {std::to_string(config_->maxDeckSlots)})
            : localeText("dialog.maxDecksReached", {std::to_string(slots)}));
    return false;
}

void NewDeckMaker::teamsSelected(const std::vector<std::string>& teams, bool isStandardMode) {
    if (!teams.empty()) runAlone(create({isStandardMode, teams}));
}

Chain<> NewDeckMaker::create(wire::CreateDeck wish) {
    const auto answer = co_await server_->ask(std::move(wish));
    // The player, who has been told, may try again.
    if (!answer) co_return;
    windows_->hideAll();
    // The deck must be in the list before it is selected, since the editor finds it by its id.
    loader_->addDeck(answer->deckObj);
    send(CardsEvent::DECK_SELECT, {answer->deckId});
}

}  // namespace quill
