#pragma once

#include "client/views/ViewComponent.h"

namespace quill {

class GameServer;
class MatchActivity;
class MatchModel;
class SocketService;
class WindowController;

/// Says that the match's server is away or owes the result, for as long as that is so.
class LostServerView : public ViewComponent {
protected:
    void init() override;
    void compose() override;

private:
    void look(double secondsAway);
    void lookAnew() { look(0); }
    bool lacksResult() const;

    Inject<GameServer> server_;
    Inject<MatchActivity> activity_;
    Inject<MatchModel> match_;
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
