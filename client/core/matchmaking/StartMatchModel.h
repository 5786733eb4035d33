#pragma once

#include <functional>
#include <string>

#include "client/controller/BusDispatcher.h"
#include "platform/data/JsonFwd.h"

namespace platform {
class Random;
}

namespace quill {

class AnalyticsController;
class DefaultDeckModel;
class DialogPopupController;
class MetaGameConfig;
class NewGameSettingsModel;
class ResumeMatch;
class ScenarioCompletedModel;
class ScenarioRepository;
class SocketService;
class StartRealTimeMatch;
class UserDecksModel;
class WindowController;

/// What the player has chosen for the next match, and the ways to begin it. `version` is always the
/// content version that the screen shows.
class StartMatchModel : public BusDispatcher {
public:
    void postConstruct();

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

    std::string mainMethod;  // one of NewGameMainMethod
    std::string opponent;    // MatchModel::MATCHMAKING, StartRealTimeMatch::AI or a user id
    std::string scenario;
    std::string gameMode;
    bool isRanked = false;

private:
    void onNewMatch(const platform::Message& message);
    void start(const std::string& version);
    void startNewGame();
    /// Tells the player when the deck has too few cards.
    bool isPlayable(const std::string& deck, const std::string& version);
    std::string rememberedDeck() const;

    Inject<AnalyticsController> analytics_;
    Inject<DefaultDeckModel> defaultDecks_;
    Inject<DialogPopupController> dialogs_;
    Inject<MetaGameConfig> config_;
    Inject<NewGameSettingsModel> settings_;
    Inject<ResumeMatch> resume_;
    Inject<ScenarioCompletedModel> completed_;
    Inject<ScenarioRepository> scenarios_;
    Inject<SocketService> socket_;
    Inject<StartRealTimeMatch> live_;
    Inject<UserDecksModel> decks_;
    Inject<WindowController> windows_;
    Inject<platform::Random> random_;
    std::string deck_;
};

}  // namespace quill
