#pragma once

#include <functional>
#include <string>

#include "client/controller/BusDispatcher.h"

namespace quill {

class AnalyticsController;
class DeckForMatch;
class NewGameSettingsModel;
class ScenarioCompletedModel;
class ScenarioRepository;
class StartRealTimeMatch;
class WindowController;

/// What the player has chosen for the next match, and the ways to begin it. `version` is always the
/// content version that the screen shows.
class StartMatchModel : public BusDispatcher {
public:
    /// Forgets all but the deck.
    void reset();

    // With the deck of the last time.
    void startRankedMatch(const std::string& version);
    void startPracticeMatch(const std::string& version);
    /// With the deck of the player's run in a tournament.
    void startTournamentMatch();
    /// The player has picked a deck: that was all that was missing.
    void selectDeck(const std::string& deck, const std::string& version);
    /// Lets the player pick a deck against somebody who has challenged them.
    void acceptRealtimeRequest(const std::string& fromUser, const std::string& mode,
                               const std::function<void()>& cancelled = {});
    /// Begins the first lesson that the player has yet to win.
    void goToTutorial();
    /// Also one that is offered nowhere.
    void playLesson(const std::string& name);
    void startScenario();
    void cancelRealtimeQueue();
    /// Whether the player waits for that one, or has accepted their challenge and chooses a deck.
    bool isAwaiting(const std::string& user) const;

    std::string mainMethod;  // one of NewGameMainMethod
    std::string opponent;    // MatchModel::MATCHMAKING, StartRealTimeMatch::AI or a user id
    std::string scenario;
    std::string gameMode;
    bool isRanked = false;

private:
    void start(const std::string& version);
    void startNewGame();

    Inject<AnalyticsController> analytics_;
    Inject<DeckForMatch> decks_;
    Inject<NewGameSettingsModel> settings_;
    Inject<ScenarioCompletedModel> completed_;
    Inject<ScenarioRepository> scenarios_;
    Inject<StartRealTimeMatch> live_;
    Inject<WindowController> windows_;
    std::string deck_;
    std::string answered_;  // whose challenge the player has accepted
};

}  // namespace quill
