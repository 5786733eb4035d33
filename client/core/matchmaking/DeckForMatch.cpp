#include "client/core/matchmaking/DeckForMatch.h"

#include "client/controller/DialogPopupController.h"
#include "client/core/content/MetaGameConfig.h"
#include "client/core/decks/DefaultDeckModel.h"
#include "client/core/decks/UserDecksModel.h"
#include "client/core/matchmaking/NewGameSettingsModel.h"
#include "platform/data/Random.h"

namespace quill {

INJECTABLE(DeckForMatch)

namespace {

constexpr const char* RANDOM_DECK = "__random";                  // one of the player's
constexpr const char* RANDOM_DEFAULT_DECK = "__random_default";  // the server chooses

}  // namespace

std::string DeckForMatch::remembered() const {
    const std::string deck = settings_->getDeck();
    if (deck != RANDOM_DECK) return deck;
    std::vector<std::string> candidates;
    for (const auto& own : decks_->all()) {
        if (std::ssize(own->getCardList()) >= config_->deckSizeMinimum) {
            candidates.push_back(own->id);
        }
    }
    return candidates.empty() ? deck : candidates[random_->below(candidates.size())];
}

bool DeckForMatch::isPlayable(const std::string& deck, const std::string& version) {
    if (defaultDecks_->get(deck, version) || deck == RANDOM_DEFAULT_DECK) return true;
    const auto own = decks_->getDeck(deck);
    if (!own) return false;
    if (std::ssize(own->getCardList()) >= config_->deckSizeMinimum) return true;
    dialogs_->basic(
        localeText("dialog.startMatch.deckTooSmall", {std::to_string(config_->deckSizeMinimum)}));
    return false;
}

}  // namespace quill
