#include "client/core/match/EnterLoadedMatch.h"

#include "client/controller/MenuEvent.h"
#include "client/controller/StateController.h"
#include "client/controller/WindowController.h"
#include "client/core/analytics/AnalyticsController.h"
#include "client/core/match/EnterGameScene.h"
#include "client/core/match/MatchController.h"
#include "client/core/match/MatchListModel.h"
#include "client/core/match/MatchLoadingModel.h"
#include "client/core/match/MatchScreen.h"
#include "client/core/results/PopupSequenceController.h"
#include "client/core/servers/GameServer.h"
#include "client/framework/sockets/SocketService.h"
#include "platform/data/Json.h"
#include "rules/play/effects/ChangeCombatObjects.h"
#include "rules/play/orders/ActionPlaybackModel.h"
#include "rules/play/turns/VictoryManager.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/IsTutorialStrategy.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchDataSet.h"
#include "rules/state/match/MatchModel.h"
#include "wire/messages/Match.h"

namespace quill {

INJECTABLE(EnterLoadedMatch)
INJECTABLE(MatchTransition)

namespace {

/// However long it takes, the player can act again after so many seconds.
constexpr double LONGEST_LOCK = 20;

}  // namespace

void EnterLoadedMatch::execute(const MatchDataSet& set) {
    beginLoadingForThis(Lock::SHOW);
    playback_->cancel();
    list_->addMatch(set.match);
    loading_->setLoadingMatch(set.matchId);
    restart(LONGEST_LOCK, &EnterLoadedMatch::end);
    run(enter(std::make_shared<MatchDataSet>(set)), [this] { end(); });
}

Chain<> EnterLoadedMatch::enter(std::shared_ptr<MatchDataSet> set) {
    const bool isReload = states_->inGame();
    if (isReload) {
        co_await answered([&](Done done) { transition_->cover(isLostPuzzle(), std::move(done)); });
    }
    co_await answered([&](Done done) { board_->loadNewMatch(*set, std::move(done)); });
    co_await scene_->show();
    loading_->isLoadingNuxMatch = false;
    if (isReload) {
        co_await answered([&](Done done) { transition_->uncover(std::move(done)); });
    }
    begin();
    tellServer(*set->match);
}

bool EnterLoadedMatch::isLostPuzzle() const {
    return tutorial_->isPuzzleMatch() && victory_->quickVictor() != player_->id();
}

void EnterLoadedMatch::begin() {
    if (!match_->current() || !scene_->screen()) return send(MenuEvent::CRITICAL_FAILURE_REBOOT);
    // What a match has brought stays open over the next one.
    windows_->hideAllWithExceptions(PopupSequenceController::RESULTS);
    controller_->enteredRealTime();
    controller_->startMusic();
}

void EnterLoadedMatch::tellServer(const Match& match) {
    socket_->send(server_->current(), wire::ClientHasEntered{match.id});
    analytics_->track("Entered_Match", {{"scenario", match.scenario},
                                        {"isSinglePlayer", match.isSinglePlayer},
                                        {"isSealed", match.isSealed},
                                        {"isRanked", match.isRanked}});
}

void EnterLoadedMatch::end() {
    cancel(&EnterLoadedMatch::end);
    loading_->setLoadingMatch({});
    endLoadingForThis();
}

}  // namespace quill
