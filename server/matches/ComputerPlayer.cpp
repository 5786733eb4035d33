#include "server/matches/ComputerPlayer.h"

namespace server {

std::vector<json::object> planTurn(const Situation&,
                                   const std::shared_ptr<const client::Content>&) {
    return {};
}

}  // namespace server
