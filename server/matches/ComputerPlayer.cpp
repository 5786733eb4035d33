#include "server/matches/ComputerPlayer.h"

#include "server/matches/computer/Planner.h"

namespace server {

Plan planTurn(const Situation& situation, const std::shared_ptr<const client::Content>& content) {
    return Planner(situation, content, {.seconds = situation.secondsLeft}).plan();
}

}  // namespace server
