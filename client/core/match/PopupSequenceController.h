#pragma once

#include <deque>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "base/BusListener.h"

namespace quill {

class GameScreen;
class MatchActivity;
class MatchListModel;
class MatchModel;
class TapPause;
class WindowController;

/// What there is to show after a match. They are shown in this order, whenever they came.
enum class PostMatchPopup {
    VICTORY,
    RANKED_RESULTS,
    BADGE_REWARD,
    DRAFT_RESULTS,
    CARDS_EARNED,
    FACTION_UNLOCK,
    QUEST_COMPLETE,
    PACK_EARNED,
    CASTLE_EARNED,
    CARD_POINTS,
    HARD_CURRENCY,
    SHARDS,
    NEW_SEASON,
    UNLOCKED_MODE,
    WAY_BACK,
    NEW_EVENT,
};

/// Shows what follows a match, one window after the other, and then lets the player leave.
class PopupSequenceController : public BusListener {
public:
    /// The windows that follow a match. While one of them is open, no other comes.
    static const std::vector<std::string> RESULTS;

    void postConstruct();
    /// Of that match, until all is shown or another one comes.
    void start(const std::string& matchId);
    /// Shows it now, or when its turn comes.
    void show(PostMatchPopup kind, std::function<void()> popup);
    /// Whether something else is to be seen first.
    bool waitToDisplay() const;
    /// Lets what comes next follow in a moment.
    void continueDisplay();

private:
    void reset();
    void forget() { pending_.clear(); }
    void showNext();
    void open(const std::function<void()>& popup);
    bool isHeldBack() const;

    Inject<GameScreen> screen_;
    Inject<MatchActivity> activity_;
    Inject<MatchListModel> list_;
    Inject<MatchModel> current_;
    Inject<TapPause> pause_;
    Inject<WindowController> windows_;
    std::string match_;  // for which it was started; empty before that and afterwards
    std::map<PostMatchPopup, std::deque<std::function<void()>>> pending_;  // no list is empty
};

}  // namespace quill
