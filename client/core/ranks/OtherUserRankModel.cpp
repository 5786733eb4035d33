/*
 * Caches the ranks of other players by user id and fetches only those that are absent or too old.
 * load() puts them into one request, and keep() stores the answer before the callback runs, so the
 * getters can be read from there. Entries stay until a newer answer overwrites them.
 */
#include "client/core/ranks/OtherUserRankModel.h"

#include "client/framework/http/RemoteRequest.h"
#include "client/framework/http/RemoteRequestService.h"
#include "platform/tween/Clock.h"
#include "wire/messages/Api.h"
#include "wire/messages/Rewards.h"

namespace quill {

INJECTABLE(OtherUserRankModel)

namespace {

constexpr double FRESH = 300;  // seconds

}  // namespace

void OtherUserRankModel::load(const std::vector<std::string>& userIds,
                              std::function<void(bool)> callback) {
    json::array missing;
    for (const std::string& id : userIds) {
        if (!isFresh(id)) missing.emplace_back(id);
    }
    // Also the way for an empty list of ids; the callback then runs before load() returns.
    if (missing.empty()) return callback(true);
    const auto request = std::make_shared<RemoteRequest>(wire::Api::RANKS);
    request->method = "POST";
    request->vars = {{"userIds", std::move(missing)}, {"type", "live"}};
    request->noFailDispatch = true;  // nobody waits for them
    request->onFail = [callback] { callback(false); };
    http_->get(request, [this, callback](const json::value& list) { callback(keep(list)); });
}

bool OtherUserRankModel::isFresh(const std::string& id) const {
    const auto found = known_.find(id);
    // An entry stored at 100 is fresh at 399 and asked for again at 400.
    return found != known_.end() && clock_->seconds() - found->second.time < FRESH;
}

bool OtherUserRankModel::keep(const json::value& list) {
    if (!list.is_array()) return false;
    for (const json::value& each : list.get_array()) {
        // An odd entry is skipped without failing the rest; its player simply stays as before.
        if (!each.is_object()) continue;
        const auto [id, rank, score] = wire::read<wire::OtherRank>(each.get_object());
        known_[id] = {clock_->seconds(), rank, score};
    }
    return true;
}

OtherUserRankModel::Entry OtherUserRankModel::find(const std::string& id) const {
    const auto found = known_.find(id);
    // Age isn't checked here, so an outdated rank is still returned until it is replaced.
    return found == known_.end() ? Entry{} : found->second;
}

}  // namespace quill
