#include "server/ranks/Ranks.h"

#include "platform/data/Json.h"
#include "server/sessions/StartData.h"
#include "server/sockets/Sockets.h"

namespace server {

namespace {

json::object placeOf(const std::string& /*account*/) {
    return {{"rank_live", 0}, {"points_live", 0}, {"highestBadgeLevel_live", 0}};
}

}  // namespace

Ranks::Ranks(Sockets& sockets, StartData& startData) {
    startData.add([](const std::string& account, json::object& data) {
        data["userRankData"] = placeOf(account);
    });
    sockets.add("getUserRankData", Access::PLAYERS, this, &Ranks::tell);
}

void Ranks::tell(Peer& peer, const quill::Received&) {
    peer.send("userRankData", placeOf(peer.account()));
}

}  // namespace server
