#include "client/core/content/LocalizedCMSText.h"
#include "client/core/content/MetaGameConfig.h"
#include "client/core/friends/UserFriendsModel.h"
#include "client/core/matchmaking/StartMatchEvent.h"
#include "client/core/matchmaking/StartRealTimeMatch.h"
#include "client/framework/config/PlatformConstants.h"
#include "client/framework/localization/TimerDisplay.h"
#include "client/framework/sockets/SocketService.h"
#include "client/ui/button/BitmapTextButton.h"
#include "client/views/popups/SpecialPopupView.h"
#include "platform/data/Random.h"
#include "rules/state/match/MatchModel.h"

namespace quill {

/// Covers the screen while the player waits for an opponent, until one is found or the player has
/// waited enough.
class RealtimeQueueView : public SpecialPopupView {
public:
    void cancel();

protected:
    void init() override;
    void compose() override;
    void goBack() override { cancel(); }

private:
    /// The player waits for anybody, not for a friend.
    bool isForAnybody() const;
    /// What shortens the wait: a piece of advice, or what is going on.
    std::string body();
    /// How long it has taken, or why it takes longer.
    std::string state() const;
    void showTime();

    Inject<LocalizedCMSText> contentTexts_;
    Inject<MetaGameConfig> config_;
    Inject<PlatformConstants> platform_;
    Inject<SocketService> sockets_;
    Inject<StartRealTimeMatch> match_;
    Inject<TimerDisplay> times_;
    Inject<UserFriendsModel> friends_;
    Inject<platform::Random> random_;
    std::shared_ptr<platform::Text> time_;
};

INJECTABLE(RealtimeQueueView)

void RealtimeQueueView::init() {
    requireCms();
    preloadBackground("background/queue_popup_3.png");
}

void RealtimeQueueView::compose() {
    composeWithoutBlur(Shrouds::STANDARD);
    ignoreShroud();
    addLabel(localeText(isForAnybody() ? "queue.title" : "queue.title.friend"), 0, -14,
             {.size = 36, .width = 540});
    addLabel(body(), 0, 52, {.size = 22, .width = 500});
    const auto expected = externalData()->get<std::int32_t>("averageTime");
    if (expected > 0) {
        addLabel(localeText("queue.expected", {times_->clockTimer(expected)}), 0, 113,
                 {.size = 22});
    }
    time_ = addLabel({}, 0, 146, {.size = 26, .widest = 500});
    showTime();
    addButton("confirmWindowCancel", localeText("queue.cancel"), -76, 184,
              {.sound = ClickSounds::NONE}, [this] { cancel(); });
}

bool RealtimeQueueView::isForAnybody() const {
    const std::string& opponent = match_->opponent();
    return opponent.empty() || opponent == MatchModel::MATCHMAKING;
}

std::string RealtimeQueueView::body() {
    // Advice for ranked matches is none for who has challenged a friend.
    if (!isForAnybody()) return localeText("queue.body.friend");
    if (config_->loadingScreenTipCount <= 0) return localeText("queue.body");
    const std::string tip =
        "loadingTip." + std::to_string(random_->below(config_->loadingScreenTipCount) + 1);
    const std::string own =
        platform_->isPC() ? contentTexts_->getAndParse(tip + ".pc", cmsVersion()) : std::string();
    return own.empty() ? contentTexts_->getAndParse(tip, cmsVersion()) : own;
}

std::string RealtimeQueueView::state() const {
    if (sockets_->isMissing(ServerName::MULTIPLAYER_SERVER)) {
        return localeText("loggedOut.noServer");
    }
    if (friends_->isAway(match_->opponent())) {
        return localeText("dialog.liveMatch.queueFailed.opponentAway");
    }
    return localeText("queue.searchingTime", {times_->clockTimer(match_->timeInQueue())});
}

void RealtimeQueueView::showTime() {
    time_->setText(state());
    after(1, &RealtimeQueueView::showTime);
}

void RealtimeQueueView::cancel() {
    send(StartMatchEvent::CANCEL_WAITING);
    closeWithSound();
}

}  // namespace quill
