#pragma once

#include <string>

#include "base/Inject.h"
#include "platform/events/Lifetime.h"

namespace quill {

class GameModesModel;
class StartMatchModel;
class WindowController;

/// Lets the player choose how to play against a friend; the deck then begins the challenge.
class RequestFriendMatch {
public:
    /// `version` is the content version that the screen shows.
    void execute(const std::string& targetId, const std::string& version);

private:
    void chooseDeck();

    Inject<GameModesModel> modes_;
    Inject<StartMatchModel> start_;
    Inject<WindowController> windows_;
    platform::Lifetime life_;
};

}  // namespace quill
