/*
 * Registers itself for the rewards that end a season and turns each into windows. Every form takes
 * the same path: show() has the rank loaded anew and hands the popup to the sequence controller,
 * which decides when it runs, and open() then shows the window with the reward as its data. The
 * forms differ in which windows they open and in when they send SHOWN.
 */
#include "base/BusListener.h"
#include "base/Received.h"
#include "client/controller/View.h"
#include "client/controller/WindowController.h"
#include "client/core/match/PopupSequenceController.h"
#include "client/core/ranks/UserRankModel.h"
#include "client/core/rewards/RewardEvent.h"
#include "client/core/rewards/RewardPopupControllers.h"
#include "client/core/rewards/ShowRewardsFromServer.h"
#include "wire/messages/Rewards.h"

namespace quill {

/// Shows the player what their rank brings, and that a season is over, when no match is being
/// played.
class ShowEndOfSeasonResults : public BusListener {
public:
    void postConstruct();

    /// Then their new rank.
    void showV2(const Received& reward);
    /// Names the new season.
    void showV3(const Received& reward);
    /// Where each deck has its own rank.
    void showV4(const Received& reward);

private:
    void show(std::function<void()> popup);
    std::shared_ptr<View> open(const char* window, const Received& reward);

    Inject<BadgeRewardViewController> badges_;
    Inject<PopupSequenceController> sequence_;
    Inject<ShowRewardsFromServer> rewards_;
    Inject<UserRankLoader> rank_;
    Inject<WindowController> windows_;
};

INJECTABLE(ShowEndOfSeasonResults)

void ShowEndOfSeasonResults::postConstruct() {
    rewards_->add("badgeRewardDisplay", badges_.get(), &BadgeRewardViewController::show);
    rewards_->add(wire::SeasonEnded::TYPE, this, &ShowEndOfSeasonResults::showV2);
    rewards_->add("endOfSeasonV3", this, &ShowEndOfSeasonResults::showV3);
    rewards_->add("endOfSeasonV4", this, &ShowEndOfSeasonResults::showV4);
}

void ShowEndOfSeasonResults::show(std::function<void()> popup) {
    // Asked for before the popup is queued, as the rank held so far belongs to the season that is
    // over.
    rank_->reload();
    sequence_->show(PostMatchPopup::NEW_SEASON, std::move(popup));
}

std::shared_ptr<View> ShowEndOfSeasonResults::open(const char* window, const Received& reward) {
    const auto data = std::make_shared<DataMap>();
    // The window finds the reward under this key.
    data->set("reward", reward);
    return windows_->showWindow(window, data);
}

void ShowEndOfSeasonResults::showV2(const Received& reward) {
    // The reward is captured by value, since the popup may run after the caller's reference is
    // gone.
    show([this, reward] {
        const auto news = open(Windows::END_OF_SEASON, reward);
        // The second window waits for the first to close, so the two never cover each other, and
        // SHOWN goes out only once the second has been opened.
        news->events().listen(WindowResult::CLOSED, life_, [this, reward] {
            open(Windows::NEW_SEASON, reward);
            send(RewardEvent::SHOWN, reward);
        });
    });
}

void ShowEndOfSeasonResults::showV3(const Received& reward) {
    show([this, reward] {
        open("EndOfSeasonPopupViewV3", reward);
        // Sent as soon as the window is open, without waiting for the player to close it.
        send(RewardEvent::SHOWN, reward);
    });
}

void ShowEndOfSeasonResults::showV4(const Received& reward) {
    show([this, reward] {
        // Here SHOWN waits until the player has closed the window.
        open(Windows::END_OF_SEASON_DECKS, reward)
            ->events()
            .listen(WindowResult::CLOSED, life_,
                    [this, reward] { send(RewardEvent::SHOWN, reward); });
    });
}

}  // namespace quill
