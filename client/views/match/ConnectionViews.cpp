#include "client/views/match/ConnectionViews.h"

#include "client/controller/WindowController.h"
#include "client/core/match/MatchActivity.h"
#include "client/core/match/MatchResultEvent.h"
#include "client/core/servers/GameServer.h"
#include "client/framework/sockets/SocketService.h"
#include "client/ui/Presets.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/RealtimeEvent.h"

namespace quill {

INJECTABLE(LostServerView)
INJECTABLE(SyncingScreenView)

namespace {

constexpr double BETWEEN_LOOKS = 0.1;  // what the server says first mustn't lie upon the words
constexpr double PATIENCE = 3;         // most breaks are over by then

}  // namespace

void LostServerView::init() {
    dock(Dock::UPPER_CENTER);
    setTouchable(false);
}

void LostServerView::compose() {
    words_ = centre(addText(localeText("loggedOut.noServer"), 0, 67, {.size = 24}));
    look(0);
    // The window that shows it keeps a picture of all that lies beneath.
    listen(MatchResultEvent::REDEEMED, &LostServerView::lookAnew);
}

void LostServerView::look(double secondsAway) {
    words_->setVisible(secondsAway >= PATIENCE);
    // A match that needs none, such as a replay, has all that it wants.
    const bool isAway = sockets_->isMissing(server_->current()) || lacksResult();
    restart(BETWEEN_LOOKS, &LostServerView::look, isAway ? secondsAway + BETWEEN_LOOKS : 0);
}

bool LostServerView::lacksResult() const {
    const Match* match = match_->current();
    return match && !match->isReplay && !match->isRedeemed && activity_->isOver();
}

void SyncingScreenView::compose() {
    fadeIn(Fades::SYNCING_SCREEN);
    addShroud(Shrouds::SYNCING_SCREEN);
    centre(addImage("loading_banner"));
    const auto text = centre(addText(localeText("syncing") + "...", 0, 0, {.size = 48}));
    sayWithDots(localeText("syncing"),
                [&text = *text](const std::string& words) { text.setText(words); });
    listen(RealtimeEvent::RESYNC_COMPLETE, &SyncingScreenView::close);
}

void SyncingScreenView::close() {
    fadeOut(Fades::SYNCING_SCREEN_OUT, [this] { windows_->hideWindow<SyncingScreenView>(); });
}

}  // namespace quill
