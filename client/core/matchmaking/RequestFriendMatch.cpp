/*
 * Fills StartMatchModel with a live match against the given friend and then opens the deck choice.
 * The game mode is asked for only if the version has at least two; otherwise the deck choice comes
 * at once.
 */
#include "client/core/matchmaking/RequestFriendMatch.h"

#include "client/controller/WindowController.h"
#include "client/core/matchmaking/NewGameMainMethod.h"
#include "client/core/matchmaking/StartMatchModel.h"
#include "rules/state/content/GameModesModel.h"

namespace quill {

INJECTABLE(RequestFriendMatch)

void RequestFriendMatch::execute(const std::string& targetId, const std::string& version) {
    // Comes first, so that nothing from an earlier choice mixes with the values set below.
    start_->reset();
    start_->mainMethod = NewGameMainMethod::REAL_TIME;
    start_->opponent = targetId;
    if (modes_->all(version).size() < 2) return chooseDeck();
    const auto popup = windows_->showWindow(Windows::GAME_MODE);
    popup->events().listen(WindowResult::MODE_SELECTED, life_, [this](const std::string& mode) {
        start_->gameMode = mode;
        chooseDeck();
    });
}

void RequestFriendMatch::chooseDeck() {
    const auto data = std::make_shared<DataMap>();
    data->set("allowClose", true);
    windows_->showWindow(Windows::DECK_SELECT, data);
}

}  // namespace quill
