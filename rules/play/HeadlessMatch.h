#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>

#include "base/FastEventBus.h"
#include "base/Injector.h"
#include "platform/data/Json.h"
#include "platform/data/Random.h"
#include "platform/events/Lifetime.h"
#include "platform/tween/Clock.h"
#include "platform/tween/Tweener.h"
#include "rules/state/actions/IAction.h"

namespace quill {

class Content;
class Match;
class MatchData;
class MatchModel;

/// A match without a screen: the same rules as on a player's client, in a time of its own. The
/// server runs one for each match, the computer opponent one to think with, tests as many as they
/// like.
class HeadlessMatch {
public:
    /// `furnish` may map classes before the rules are built, like a screen of its own kind.
    HeadlessMatch(const std::string& version, std::shared_ptr<const Content> content,
                  const std::function<void(Injector&)>& furnish = {});
    ~HeadlessMatch();
    HeadlessMatch(const HeadlessMatch&) = delete;
    HeadlessMatch& operator=(const HeadlessMatch&) = delete;

    /// Puts another match, or another state of it, in the place of the one before. `support` is
    /// what happened so far in a turn that is under way, or null.
    void load(const json::object& record, const json::object& state,
              std::shared_ptr<const json::object> support = {});

    /// A moment of a match, to come back to after something was tried out.
    struct Moment {
        std::shared_ptr<const Match> record;
        std::shared_ptr<const MatchData> state;
        std::shared_ptr<const json::object> support;
    };
    Moment remember();
    void goBack(const Moment& moment);

    /// Begins the first turn. `chance` is what the server deals for it: "randomTargets",
    /// "randomEnemyList" and "randomCardList".
    void begin(const json::object& chance = {});
    /// Does what a player wants, as if they sat here, and lets time pass until it is over. False
    /// for what the rules refuse; it never happened. Afterwards the record is complete: it has all
    /// that other clients need to do the same.
    bool play(const Action& action);
    /// Ends the player's turn and begins the next, with the chance dealt for it. False when it
    /// isn't theirs, or when the match is over.
    bool endTurn(const std::string& player, const json::object& chance = {});
    /// The winner's id, VictoryManager::TIE, or empty while nobody has won.
    const std::string& victor();

    /// Who plays here: some rules ask whether a player is the local one.
    void sit(const std::string& player);
    /// Lets time pass until nothing waits any more.
    void settle();

    template <class Class>
    Class& get() {
        return injector.get<Class>();
    }
    template <class Data>
    void send(const Event<Data>& event, std::type_identity_t<Data> data = {}) {
        get<FastEventBus>().send(event, data);
    }

    MatchModel& match() { return get<MatchModel>(); }
    MatchData& state();

    platform::Clock clock;
    platform::Tweener tweener{clock};
    platform::Random random{1};
    Injector injector;

private:
    /// Whether players may want this at all. Also binds a card to the one in the hand, and forgets
    /// what its player can't decide.
    bool isWish(IAction& action);
    void show(std::shared_ptr<Match> record, std::shared_ptr<MatchData> state,
              std::shared_ptr<const json::object> support);
};

}  // namespace quill
