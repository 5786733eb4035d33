#include "client/core/match/MatchController.h"

#include "client/controller/MenuEvent.h"
#include "client/controller/ViewController.h"
#include "client/core/looks/MapMusicSelection.h"
#include "client/core/match/MatchScreen.h"
#include "client/framework/sound/SoundSystem.h"
#include "rules/play/turns/VictoryManager.h"
#include "rules/play/tutorial/NuxModel.h"
#include "rules/state/map/Map.h"
#include "rules/state/match/IsTutorialStrategy.h"
#include "rules/state/match/MapsModel.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/MatchState.h"
#include "rules/state/match/RealtimeEvent.h"
#include "rules/state/match/SpellEvent.h"

namespace quill {

INJECTABLE(MatchController)

void MatchController::enteredRealTime() {
    send(RealtimeEvent::IS_READY);
    send(RealtimeEvent::SHOW_IN_PROGRESS);
    const auto screen = viewControl_->findView<MatchScreen>();
    Match* match = match_->current();
    // Another screen that came up while this one was on its way has forgotten the match.
    if (!screen || !match) return send(MenuEvent::CRITICAL_FAILURE_REBOOT);
    if (tutorial_->isAnyTutorialMatch()) nux_->addAttempt(match->scenario);
    screen->showHand();
    if (match->gameState == MatchState::FINISHED) return victory_->show();
    if (match->gameState == MatchState::MULLIGAN || hasStartingHand(*match)) {
        return screen->showStartingHand();
    }
    if (match->gameState == MatchState::STARTING) match->gameState = MatchState::MAIN;
    send(SpellEvent::LIST_UPDATED);
}

void MatchController::startMusic() {
    const Map* const map = maps_->current();
    const auto music = map ? MapMusicSelection::getMusic(map->name) : std::nullopt;
    if (!music) return;
    if (sound_->currentMusic() == music->name)
        sound_->restartMusic();
    else
        sound_->playMusic(music);
}

bool MatchController::hasStartingHand(const Match& match) const {
    const auto is = [&](std::int32_t number) { return tutorial_->isTutorialNumber(number); };
    return match.gameState == MatchState::STARTING && !tutorial_->isPuzzleMatch() && !is(1) &&
           !is(2) && !is(3);
}

}  // namespace quill
