#include "client/core/matchmaking/StartMatchModel.h"

#include "client/controller/DialogPopupController.h"
#include "client/controller/MenuEvent.h"
#include "client/controller/View.h"
#include "client/controller/WindowController.h"
#include "client/core/analytics/AnalyticsController.h"
#include "client/core/content/MetaGameConfig.h"
#include "client/core/decks/DefaultDeckModel.h"
#include "client/core/decks/UserDecksModel.h"
#include "client/core/matchmaking/NewGameMainMethod.h"
#include "client/core/matchmaking/NewGameSettingsModel.h"
#include "client/core/matchmaking/ScenarioCompletedModel.h"
#include "client/core/matchmaking/ScenarioRepository.h"
#include "client/core/matchmaking/StartRealTimeMatch.h"
#include "platform/data/Random.h"
#include "rules/state/match/MatchModel.h"

namespace quill {

/// The deck with which the player goes into a match.
class DeckForMatch : public BusDispatcher {
public:
    /// That of the last time.
    std::string remembered() const;
    /// Tells the player when the deck has too few cards.
    bool isPlayable(const std::string& deck, const std::string& version);

private:
    Inject<DefaultDeckModel> defaultDecks_;
    Inject<DialogPopupController> dialogs_;
    Inject<MetaGameConfig> config_;
    Inject<NewGameSettingsModel> settings_;
    Inject<UserDecksModel> decks_;
    Inject<platform::Random> random_;
};

INJECTABLE(DeckForMatch)

namespace {

constexpr const char* RANDOM_DECK = "__random";                  // one of the player's
constexpr const char* RANDOM_DEFAULT_DECK = "__random_default";  // the server chooses

}  // namespace

std::string DeckForMatch::remembered() const {
    const std::string deck = settings_->getDeck();
    if (deck != RANDOM_DECK) return deck;
    std::vector<std::string> candidates;
    for (const auto& own : decks_->all()) {
        if (std::ssize(own->getCardList()) >= config_->deckSizeMinimum) {
            candidates.push_back(own->id);
        }
    }
    return candidates.empty() ? deck : candidates[random_->below(candidates.size())];
}

bool DeckForMatch::isPlayable(const std::string& deck, const std::string& version) {
    if (defaultDecks_->get(deck, version) || deck == RANDOM_DEFAULT_DECK) return true;
    const auto own = decks_->getDeck(deck);
    if (!own) return false;
    if (std::ssize(own->getCardList()) >= config_->deckSizeMinimum) return true;
    dialogs_->basic(
        localeText("dialog.startMatch.deckTooSmall", {std::to_string(config_->deckSizeMinimum)}));
    return false;
}

INJECTABLE(StartMatchModel)

void StartMatchModel::reset() {
    gameMode.clear();
    mainMethod.clear();
    opponent.clear();
    scenario.clear();
    answered_.clear();
    isRanked = false;
}

void StartMatchModel::startRankedMatch(const std::string& version) {
    reset();
    mainMethod = settings_->getMode();
    opponent = MatchModel::MATCHMAKING;
    isRanked = true;
    start(version);
}

void StartMatchModel::startPracticeMatch(const std::string& version) {
    reset();
    mainMethod = NewGameMainMethod::SINGLE_PLAYER;
    opponent = StartRealTimeMatch::AI;
    start(version);
}

void StartMatchModel::startTournamentMatch() {
    reset();
    mainMethod = NewGameMainMethod::REAL_TIME;
    opponent = MatchModel::MATCHMAKING;
    live_->execute(
        {.deck = StartRealTimeMatch::SEALED_DECK, .opponent = opponent, .isSealed = true});
}

void StartMatchModel::start(const std::string& version) {
    deck_ = decks_->remembered();
    if (decks_->isPlayable(deck_, version)) startNewGame();
}

void StartMatchModel::startNewGame() {
    if (opponent.empty() || deck_.empty()) return;
    if (mainMethod == NewGameMainMethod::SINGLE_PLAYER) {
        analytics_->startMatch("computer", false, false);
        return live_->practiceMode(deck_, settings_->getPracticeOpponent());
    }
    live_->execute({.deck = deck_,
                    .opponent = opponent,
                    .isRanked = isRanked,
                    .gameMode = gameMode,
                    .isAnswer = opponent == answered_});
}

void StartMatchModel::selectDeck(const std::string& deck, const std::string& version) {
    if (!decks_->isPlayable(deck, version)) return;
    deck_ = deck;
    if (scenario.empty()) {
        startNewGame();
    } else {
        startScenario();
    }
}

void StartMatchModel::acceptRealtimeRequest(const std::string& fromUser, const std::string& mode,
                                            const std::function<void()>& cancelled) {
    // Whoever accepts one challenge while choosing a deck for another plays the later one.
    if (windows_->isShown(Windows::DECK_SELECT)) {
        const auto choice = windows_->showWindow(Windows::DECK_SELECT);
        choice->tell(WindowResult::CANCELLED, choice->externalData());
        windows_->hideWindow(Windows::DECK_SELECT);
    }
    reset();
    mainMethod = NewGameMainMethod::REAL_TIME;
    opponent = answered_ = fromUser;
    gameMode = mode;
    const auto options = std::make_shared<DataMap>();
    options->set("allowClose", true);
    const auto popup = windows_->showWindow(Windows::DECK_SELECT, options);
    if (cancelled) popup->events().listen(WindowResult::CANCELLED, life_, cancelled);
}

void StartMatchModel::goToTutorial() {
    const ScenarioMatchData* lesson = completed_->getNext(ScenarioCompletedModel::TUTORIAL);
    if (!lesson) return;
    playLesson(lesson->name);
}

void StartMatchModel::playLesson(const std::string& name) {
    scenario = name;
    live_->startScenario({}, name);
}

void StartMatchModel::startScenario() {
    if (scenarios_->get(scenario)) return live_->startScenario(deck_, scenario);
    scenario.clear();
    send(MenuEvent::CRITICAL_FAILURE_REBOOT);
}

void StartMatchModel::cancelRealtimeQueue() { live_->cancel(); }

bool StartMatchModel::isAwaiting(const std::string& user) const {
    const bool isAnswering = answered_ == user && windows_->isShown(Windows::DECK_SELECT);
    return isAnswering || live_->isAwaiting(user);
}

}  // namespace quill
