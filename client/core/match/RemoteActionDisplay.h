#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <map>
#include <string>
#include <string_view>

#include "base/BusListener.h"
#include "base/Chain.h"
#include "platform/data/Json.h"
#include "rules/state/actions/IAction.h"
#include "wire/messages/Match.h"

namespace platform {
class Random;
}

namespace quill {

class AppPauseState;
class InRealtimeMatchStrategy;
class MatchModel;
class PlaybackCardDisplay;
class SpellAction;
class TurnBegin;
class VictoryManager;

/// Plays what comes from outside, one action after the other and turn by turn, like the player's
/// own: that of an opponent as well as that of a replay.
class RemoteActionDisplay : public BusListener {
public:
    void postConstruct();

    void show(const json::object& action);
    /// Whether something is being played.
    bool showing() const;

    /// Called whenever nothing is left to play in this turn.
    std::function<void()> displayCompleteCallback;

private:
    struct Entry {
        wire::Deed deed;
        json::object action;  // with what the rules have written there
    };

    void playNext();
    Chain<> play(Action action, json::object entry);
    void surrender(const json::object& entry);
    void findCard(SpellAction& cast, const json::object& entry) const;
    double waitFor(std::string_view type) const;

    void onOver(const Action& action);
    void onTurnBegun();
    void onVictory();
    bool isDecided() const;
    void reset();

    Inject<AppPauseState> pauseState_;
    Inject<InRealtimeMatchStrategy> live_;
    Inject<MatchModel> match_;
    Inject<PlaybackCardDisplay> cards_;
    Inject<platform::Random> random_;
    Inject<TurnBegin> turns_;
    Inject<VictoryManager> victory_;
    std::map<std::int32_t, std::deque<Entry>> waiting_;  // by turn
    Action current_;                                     // null while nothing is played
    bool hasBegun_ = false;                              // the current one has reached the board
    std::string previousType_;
    std::int32_t shownThisTurn_ = 0;
};

}  // namespace quill
