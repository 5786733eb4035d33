/*
 * Brings a loaded match to the screen. execute takes the loading lock and starts the enter chain,
 * which fills the board, shows the scene, lets play begin and reports to the server. A match that
 * replaces another on screen is hidden behind a transition meanwhile. end gives the lock back,
 * either when the chain is through or when the timer runs out.
 */
#include "core/game/match/live/EnterLoadedMatch.h"

#include "controller/bus/MenuEvent.h"
#include "controller/state/StateController.h"
#include "controller/window/WindowController.h"
#include "core/analytics/AnalyticsController.h"
#include "core/game/gameplay/actions/ActionPlaybackModel.h"
#include "core/game/gameplay/map_objects/ChangeCombatObjects.h"
#include "core/game/gameplay/player/CurrentPlayer.h"
#include "core/game/gameplay/turns/VictoryManager.h"
#include "core/game/match/Match.h"
#include "core/game/match/MatchDataSet.h"
#include "core/game/match/MatchLoadingModel.h"
#include "core/game/match/MatchModel.h"
#include "core/game/match/live/EnterGameScene.h"
#include "core/game/match/live/MatchController.h"
#include "core/game/match/live/MatchListModel.h"
#include "core/game/match/live/MatchScreen.h"
#include "core/game/nux/IsTutorialStrategy.h"
#include "core/remote/GameServer.h"
#include "framework/remote/socket/SocketService.h"
#include "platform/data/Json.h"

namespace client {

INJECTABLE(EnterLoadedMatch)
INJECTABLE(MatchTransition)

namespace {

/// However long it takes, the player can act again after so many seconds.
constexpr double LONGEST_LOCK = 20;

/// They show what a match has brought, and stay open over the next one.
const std::vector<std::string> RESULTS = {
    "EndOfSeasonPopupViewV2", "EndOfSeasonDeckRanks",     "NewSeasonRankPopup", "DraftCompleteView",
    "DraftEndGameView",       "FactionUnlockedPopupView", "NewCardsQuickView",  "NewPackQuickView",
    "EndOfGamePopup",         "RankIncreasePopup",
};

}  // namespace

void EnterLoadedMatch::execute(const MatchDataSet& set) {
    beginLoadingForThis();
    // Playback of the old match must stop before its board is replaced.
    playback_->cancel();
    list_->addMatch(set.match);
    loading_->setLoadingMatch(set.matchId, set.match->serverId);
    // Guards against a chain that hangs. If loading takes 25 seconds, end runs at 20 and the chain
    // goes on, so end runs again at 25 and has to bear being repeated.
    restart(LONGEST_LOCK, &EnterLoadedMatch::end);
    // The chain outlives this call, so it gets a shared copy of the set and not the caller's
    // reference.
    run(enter(std::make_shared<MatchDataSet>(set)), [this] { end(); });
}

Chain<> EnterLoadedMatch::enter(std::shared_ptr<MatchDataSet> set) {
    // Read once, before the scene is shown, because the answer may change on the way and uncover
    // must match cover.
    const bool isReload = states_->inGame();
    if (isReload) {
        // The puzzle is judged here while the old match is still current; after loadNewMatch the
        // answer would be about the new one.
        co_await answered([&](Done done) { transition_->cover(isLostPuzzle(), std::move(done)); });
    }
    // The board is filled before the scene is shown, so the scene finds the new match.
    co_await answered([&](Done done) { board_->loadNewMatch(*set, std::move(done)); });
    co_await scene_->show();
    loading_->isLoadingNuxMatch = false;
    if (isReload) {
        co_await answered([&](Done done) { transition_->uncover(std::move(done)); });
    }
    begin();
    tellServer(*set->match);
}

// Whatever quickVictor returns other than the player's own id counts as lost.
bool EnterLoadedMatch::isLostPuzzle() const {
    return tutorial_->isPuzzleMatch() && victory_->quickVictor() != player_->id();
}

void EnterLoadedMatch::begin() {
    // The match or the screen may have gone while the chain was waiting; play can't begin without
    // either.
    if (!match_->current() || !scene_->screen()) return send(MenuEvent::CRITICAL_FAILURE_REBOOT);
    windows_->hideAllWithExceptions(RESULTS);
    controller_->enteredRealTime();
    controller_->startMusic();
}

// Uses the match from the set, which the chain keeps alive, and not the current one.
void EnterLoadedMatch::tellServer(const Match& match) {
    socket_->send(server_->current(), "clientHasEnteredMatch",
                  std::make_shared<json::object>(json::object{{"matchId", match.id}}));
    analytics_->track("Entered_Match", {{"scenario", match.scenario},
                                        {"isSinglePlayer", match.isSinglePlayer},
                                        {"isSealed", match.isSealed},
                                        {"isRanked", match.isRanked}});
}

void EnterLoadedMatch::end() {
    // Stops the timer, which could otherwise end the loading of a later match.
    cancel(&EnterLoadedMatch::end);
    // The empty id is what ResumeMatch waits for before it enters another match.
    loading_->setLoadingMatch({}, {});
    endLoadingForThis();
}

}  // namespace client
