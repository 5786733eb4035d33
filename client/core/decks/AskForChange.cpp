#include "client/core/decks/AskForChange.h"

#include "client/controller/DialogPopupController.h"
#include "client/core/collection/UserCardsModel.h"
#include "client/core/decks/UserDecksLoader.h"

namespace quill {

INJECTABLE(AskForChange)

namespace {

constexpr DialogPopupController::Refusal REFUSALS[] = {
    {"notReleasedYet", "craft.notReleasedYet"},
    {"incorrectPrice", "disenchant.incorrectPrice"},
    {"notEnough", "craft.notEnough"},
    {"haveTooMany", "collection.haveTooMany"},
    {"requireBaseCard", "collection.requireBaseCard"},
    {"dontHave", "collection.dontHave"},
    {"cannotCraft", "craft.cannotCraft"},
    {"cannotDestroy", "craft.cannotDestroy"},
    {"no_slot", "decks.noSlot"},
    {"not_owned", "setCastle.notOwned"},
};

}  // namespace

Chain<std::optional<Received>> AskForChange::ask(MetaQuestion question) {
    const auto answer = co_await meta_->ask(std::move(question));
    const std::string error = answer ? answer->text("error") : "";
    if (answer && error.empty()) co_return answer;
    if (answer) dialogs_->refusal(REFUSALS, error, "collection.refused");
    // Whoever has asked for the impossible believes something wrong; and without an answer nobody
    // knows what has happened.
    cards_->refresh();
    decks_->refresh();
    co_return std::nullopt;
}

}  // namespace quill
