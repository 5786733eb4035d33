#pragma once

#include <functional>
#include <memory>
#include <string>

#include "client/core/draft/DraftGroupsModel.h"
#include "client/ui/list/List.h"
#include "client/views/screens/MenuScreen.h"

namespace quill {

class DraftLoader;
class DraftPrizes;
class DraftViewManager;
class DrawDraftGroup;
class DrawPack;
class MiniDeckDisplay;
class RealtimeQueueManager;
class RedeemCompleteDraft;
class ResumeMatch;
class StartMatchModel;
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
    void addRuns();

    void refresh();
    void refreshButton();
    bool isSearching() const;
    bool isIdle() const;
    void tapButton();
    void openEntry();
    void showPicks(bool show);

    Inject<DraftGroupsModel> groups_;
    Inject<DraftLoader> loader_;
    Inject<DrawDraftGroup> drawRun_;
    Inject<DrawPack> packs_;
    Inject<RealtimeQueueManager> queue_;
    Inject<RedeemCompleteDraft> redeem_;
    Inject<ResumeMatch> resume_;
    Inject<StartMatchModel> matches_;
    Inject<TournamentEventsModel> events_;
    Inject<UserDraftModel> draft_;
    Inject<WindowController> windows_;

    std::shared_ptr<Group> main_;
    List<DraftGroup> runs_;
    std::shared_ptr<DraftPrizes> prizes_;
    std::shared_ptr<BitmapTextButton> button_;
    std::shared_ptr<MiniDeckDisplay> deck_;
    std::shared_ptr<DraftViewManager> picks_;
    bool isPicking_ = false;
};

}  // namespace quill
