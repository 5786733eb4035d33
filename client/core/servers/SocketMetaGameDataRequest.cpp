/*
 * Merges loads of the same route into one question to the meta server, with one entry in the map
 * for each route under way. The first caller creates the entry and sends; later ones only add
 * their callback. A timeout tries again while tries are left, whereas a failed login, a change of
 * user or a give-up ends the load at once. Success and failure both end in finish, which removes
 * the entry and tells the callbacks.
 */
#include "client/core/servers/SocketMetaGameDataRequest.h"

#include <utility>

#include "client/controller/DialogPopupController.h"
#include "client/controller/StateController.h"
#include "client/core/account/User.h"
#include "client/core/servers/SocketTries.h"
#include "client/framework/identity/UserEvent.h"
#include "client/framework/sockets/SocketEvent.h"

namespace quill {

INJECTABLE(SocketMetaGameDataRequest)

struct SocketMetaGameDataRequest::Load {
    SocketTries tries;
    std::vector<std::function<void(bool)>> callbacks;
    // One foreground caller is enough to set it for all who share the load, and it is not taken
    // back.
    bool foreground = false;
};

SocketMetaGameDataRequest::SocketMetaGameDataRequest() = default;
SocketMetaGameDataRequest::~SocketMetaGameDataRequest() = default;

void SocketMetaGameDataRequest::postConstruct() {
    listen(SocketEvent::AUTH_FAIL, &SocketMetaGameDataRequest::onAuthFail);
    listen(UserEvent::CHANGED, &SocketMetaGameDataRequest::cancelAll);
    listen(SocketEvent::GIVE_UP, &SocketMetaGameDataRequest::cancelAll);
}

void SocketMetaGameDataRequest::load(const std::string& route, std::function<void(bool)> callback,
                                     DataLoadOptions options) {
    auto& entry = loads_[route];
    const bool isNew = !entry;
    if (isNew) {
        // Data and timeout come from the first caller; those of callers who join later are not
        // used.
        entry = std::make_shared<Load>(
            SocketTries(*socket_, *tweener_,
                        {ServerName::META_GAME_SERVER, route, options.data, options.timeout},
                        [this, route] { onTimeout(route); }));
    }
    const auto load = entry;
    if (!options.background) load->foreground = true;
    if (callback) load->callbacks.push_back(std::move(callback));
    if (!isNew) return;
    states_->startPersistentLoad(route);
    load->tries.send();
}

void SocketMetaGameDataRequest::onTimeout(const std::string& route) {
    send(SocketEvent::DATA_TIMEOUT_ONE_TRY);
    fail(route, Failure::TIMEOUT);
}

void SocketMetaGameDataRequest::onAuthFail() { failAll(Failure::AUTHENTICATION); }
void SocketMetaGameDataRequest::cancelAll() { failAll(Failure::CANCEL); }

void SocketMetaGameDataRequest::failAll(Failure kind) {
    // Walks over a copy, because fail erases entries from the map and the callbacks may start new
    // loads.
    for (const auto& [route, load] : std::map(loads_)) fail(route, kind);
}

void SocketMetaGameDataRequest::fail(const std::string& route, Failure kind) {
    const auto found = loads_.find(route);
    if (found == loads_.end()) return;
    // Keeps the load alive until this method ends, although finish erases its entry on the way.
    const auto load = found->second;
    const bool final = kind == Failure::AUTHENTICATION || kind == Failure::CANCEL;
    if (!final && load->tries.sendAgain()) return;
    load->tries.stop();
    failForGood(route, kind);
}

void SocketMetaGameDataRequest::failForGood(const std::string& route, Failure kind) {
    if (kind != Failure::CANCEL) {
        // Read while the entry is still there; finish removes it below.
        const bool foreground = loads_[route]->foreground;
        states_->persistentRequestFail(route);
        if (foreground && user_->hasId()) dialogs_->connectionError();
    }
    finish(route, false);
    // These follow the callbacks, and are sent after a cancel too, which shows no dialog.
    send(SocketEvent::DATA_TIMEOUT_ONE_TRY);
    send(SocketEvent::DATA_FAILURE);
}

void SocketMetaGameDataRequest::loadComplete(std::string_view route) { finish(route, true); }

void SocketMetaGameDataRequest::finish(std::string_view route, bool success) {
    const auto found = loads_.find(route);
    // An answer to a route that nobody is loading, or that has already ended, is ignored.
    if (found == loads_.end()) return;
    const auto load = found->second;
    // Erased before the callbacks run, so one that loads the same route again starts a new load
    // instead of joining the finished one.
    loads_.erase(found);
    for (const auto& callback : load->callbacks) callback(success);
}

}  // namespace quill
