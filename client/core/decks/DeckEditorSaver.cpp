/*
 * Turns the deck in the editor into a message and hands it to DeckEditorSaveRequests, which sees
 * to the delivery. SAVE and SILENT_SAVE are treated alike. Deleting takes another path: it asks
 * the server first and removes the deck here only after an answer.
 */
#include "client/core/decks/DeckEditorSaver.h"

#include <algorithm>

#include "client/core/collection/MyCardsViewStateModel.h"
#include "client/core/decks/AskForChange.h"
#include "client/core/decks/DeckEditorModel.h"
#include "client/core/decks/DeckEditorSaveRequests.h"
#include "client/core/decks/UserDecksModel.h"
#include "platform/app/NativeStage.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/cards/SpellModel.h"
#include "wire/VerifyInput.h"
#include "wire/messages/Decks.h"

namespace quill {

INJECTABLE(DeckEditorSaver)

void DeckEditorSaver::postConstruct() {
    listen(CardsEvent::SAVE, &DeckEditorSaver::save);
    listen(CardsEvent::SILENT_SAVE, &DeckEditorSaver::save);
    for (const auto& event :
         {platform::StageEvent::DEACTIVATED, platform::StageEvent::CLOSE_REQUESTED}) {
        // These go through the model and not straight to save(), so a deck without changes isn't
        // sent when the window loses focus or closes.
        stage_->listen(event, life_, editor_.get(), &DeckEditorModel::saveWhenChanged);
    }
}

void DeckEditorSaver::save() {
    const auto deck = editor_->current();
    if (!deck) return;
    // The replaced name is written back to the deck, so that the player sees the one the server
    // gets.
    deck->label = nameOf(*deck);
    editor_->saveOnBack = false;
    requests_->send({.label = deck->label,
                     .deckId = deck->id,
                     .cardList = deck->getCardList(),
                     .teams = teamsOf(*deck),
                     .saves = deck->saves});
}

std::string DeckEditorSaver::nameOf(const UserDeck& deck) const {
    // Trimming serves only this test; a valid name keeps its outer spaces.
    if (VerifyName::trimmed(deck.label).empty()) return localeText("deckEditor.unnamedDeck");
    return VerifyName::validCharacters(deck.label) ? deck.label
                                                   : localeText("deckEditor.invalidName");
}

std::vector<std::string> DeckEditorSaver::teamsOf(const UserDeck& deck) {
    std::vector<std::string> teams = deck.getTeams();
    const std::string& version = editor_->cmsVersion;
    // Factions with 12 and 18 cards change places, while with 15 each they keep their order, as
    // the sort is stable. Cards of other factions, or without a spell, count for neither.
    std::ranges::stable_sort(teams, std::ranges::greater(), [&](const std::string& team) {
        return std::ranges::count_if(deck.getCardList(), [&](const std::string& card) {
            const Spell* spell = spells_->getSpell(card, version);
            return spell && spell->team == team;
        });
    });
    return teams;
}

void DeckEditorSaver::deleteDeckConfirmed(const std::string& deckId) {
    runAlone(deleteDeck(deckId));
}

Chain<> DeckEditorSaver::deleteDeck(std::string deckId) {
    const auto answer = co_await server_->ask(wire::DeleteDeck{deckId});
    if (!answer) co_return;
    decks_->remove(deckId);
    view_->setState(MyCardsViewStateModel::MAIN);
}

}  // namespace quill
