#include "client/views/match/LostServerView.h"

#include "client/core/servers/GameServer.h"
#include "client/framework/sockets/SocketServerConnection.h"
#include "client/framework/sockets/SocketService.h"

namespace quill {

INJECTABLE(LostServerView)

namespace {

constexpr double BETWEEN_LOOKS = 0.5;
constexpr double PATIENCE = 3;  // most breaks are over by then

}  // namespace

void LostServerView::init() {
    dock(Dock::UPPER_CENTER);
    setTouchable(false);
}

void LostServerView::compose() {
    words_ = centre(addText(localeText("loggedOut.noServer"), 0, 80, {.size = 24}));
    look(0);
}

void LostServerView::look(double secondsAway) {
    words_->setVisible(secondsAway >= PATIENCE);
    after(BETWEEN_LOOKS, &LostServerView::look, isServerThere() ? 0 : secondsAway + BETWEEN_LOOKS);
}

/// A match that needs none, such as a replay, has all that it wants.
bool LostServerView::isServerThere() const {
    const SocketServerConnection* server = sockets_->connection(server_->current());
    return !server || !server->isWanted() || server->isAuthenticated();
}

}  // namespace quill
