/*
 * Starts play in a match that has just come to the screen, at the point its state says it has
 * reached. enteredRealTime announces the match and then shows the result, the starting hand or the
 * running game; startMusic picks the tune by map.
 */
#include "core/game/match/live/MatchController.h"

#include "controller/bus/MenuEvent.h"
#include "controller/view/ViewController.h"
#include "core/game/gameplay/map/Map.h"
#include "core/game/gameplay/map/MapsModel.h"
#include "core/game/gameplay/map/assets/MapMusicSelection.h"
#include "core/game/gameplay/spells/SpellEvent.h"
#include "core/game/gameplay/turns/VictoryManager.h"
#include "core/game/match/Match.h"
#include "core/game/match/MatchModel.h"
#include "core/game/match/MatchState.h"
#include "core/game/match/RealtimeEvent.h"
#include "core/game/match/live/MatchScreen.h"
#include "core/game/nux/IsTutorialStrategy.h"
#include "core/game/nux/NuxModel.h"
#include "framework/sound/SoundSystem.h"

namespace client {

INJECTABLE(MatchController)

void MatchController::enteredRealTime() {
    // Both events go out before the checks below, so listeners hear them even when the screen or
    // the match turns out to be missing.
    send(RealtimeEvent::IS_READY);
    send(RealtimeEvent::SHOW_IN_PROGRESS);
    const auto screen = viewControl_->findView<MatchScreen>();
    if (!screen) return send(MenuEvent::CRITICAL_FAILURE_REBOOT);
    Match* match = match_->current();
    if (!match) return;
    // Counts an attempt on each entry into a tutorial match, finished ones included.
    if (tutorial_->isAnyTutorialMatch()) nux_->addAttempt(match->scenario);
    screen->showHand();
    if (match->gameState == MatchState::FINISHED) return victory_->show();
    // Returns without touching gameState or announcing the cards; the starting hand comes first.
    if (match->gameState == MatchState::MULLIGAN || hasStartingHand(*match)) {
        return screen->showStartingHand();
    }
    // A match that skips the starting hand moves on to MAIN here, before the card list is
    // announced.
    if (match->gameState == MatchState::STARTING) match->gameState = MatchState::MAIN;
    send(SpellEvent::LIST_UPDATED);
}

void MatchController::startMusic() {
    const Map* const map = maps_->current();
    // Without a map, or with one that has no music, whatever is playing goes on.
    const auto music = map ? MapMusicSelection::getMusic(map->name) : std::nullopt;
    if (!music) return;
    // The same tune starts again from the beginning instead of being loaded as a new one.
    if (sound_->currentMusic() == music->name)
        sound_->restartMusic();
    else
        sound_->playMusic(music);
}

bool MatchController::hasStartingHand(const Match& match) const {
    const auto is = [&](std::int32_t number) { return tutorial_->isTutorialNumber(number); };
    // Puzzles and lessons 1 to 3 skip the hand: lesson 2 in STARTING gives false and goes straight
    // to MAIN, lesson 4 gives true. A match in MULLIGAN shows it regardless.
    return match.gameState == MatchState::STARTING && !tutorial_->isPuzzleMatch() && !is(1) &&
           !is(2) && !is(3);
}

}  // namespace client
