#pragma once

#include <functional>
#include <memory>
#include <string>

#include "client/core/draft/DraftGroupsModel.h"
#include "client/ui/list/List.h"
#include "client/views/cards/HeldCard.h"
#include "client/views/screens/MenuScreen.h"

namespace quill {

class CardPool;
class Countdown;
class DraftLoader;
class DraftPrizes;
class DraftViewManager;
class DrawDraftGroup;
class DrawPack;
class LocalizedCMSText;
class MiniDeckDisplay;
class PackTile;
class RealtimeQueueManager;
class RedeemCompleteDraft;
class ResumeMatch;
class ServerConfigData;
class StartMatchModel;
class TimerDisplay;
class TournamentEventsModel;
class UserDraftModel;
class WindowController;

/// The tournament: the player's run with its deck, what these days' event offers, and one button
/// for whatever comes next. Decks are built here too, in place of all that.
class DraftMainScreenV2 : public MenuScreen {
public:
    DraftMainScreenV2();

protected:
    void init() override;
    void onContent() override;
    void compose() override;

private:
    void addTime();
    void addRuns();
    bool hasReward() const;
    /// Anew when another event has begun.
    void showReward();
    void addPresent();
    void checkReward();

    void refresh();
    void refreshButton();
    bool isSearching() const;
    bool isIdle() const;
    void tapButton();
    void openEntry();
    void showPicks(bool show);

    Inject<CardPool> cards_;
    Inject<DraftGroupsModel> groups_;
    Inject<DraftLoader> loader_;
    Inject<DrawDraftGroup> drawRun_;
    Inject<DrawPack> packs_;
    Inject<LocalizedCMSText> texts_;
    Inject<RealtimeQueueManager> queue_;
    Inject<RedeemCompleteDraft> redeem_;
    Inject<ResumeMatch> resume_;
    Inject<ServerConfigData> server_;
    Inject<StartMatchModel> matches_;
    Inject<TimerDisplay> times_;
    Inject<TournamentEventsModel> events_;
    Inject<UserDraftModel> draft_;
    Inject<WindowController> windows_;

    std::shared_ptr<Group> main_;
    std::shared_ptr<Countdown> time_;
    std::shared_ptr<Group> reward_;
    std::string promised_;  // the event's present that one sees
    std::shared_ptr<platform::Text> rewardTitle_;
    std::shared_ptr<platform::Text> rewardCount_;
    std::shared_ptr<PackTile> pack_;
    HeldCard card_;
    List<DraftGroup> runs_;
    std::shared_ptr<DraftPrizes> prizes_;
    std::shared_ptr<BitmapTextButton> button_;
    std::shared_ptr<MiniDeckDisplay> deck_;
    std::shared_ptr<DraftViewManager> picks_;
    bool isPicking_ = false;
};

}  // namespace quill
