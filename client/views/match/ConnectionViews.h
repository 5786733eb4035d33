#pragma once

#include "client/views/ViewComponent.h"

namespace quill {

class GameServer;
class SocketService;
class WindowController;

/// Says that the match's server is away, for as long as it is.
class LostServerView : public ViewComponent {
protected:
    void init() override;
    void compose() override;

private:
    void look(double secondsAway);

    Inject<GameServer> server_;
    Inject<SocketService> sockets_;
    std::shared_ptr<platform::Text> words_;
};

/// Covers the match while it is loaded anew, until that is over.
class SyncingScreenView : public ViewComponent {
protected:
    void compose() override;

private:
    void close();

    Inject<WindowController> windows_;
};

}  // namespace quill
