/*
 * Leads every forced exit to the start screen and cleans up after a match once another screen is
 * displayed. Leaving and cleaning are separate steps, joined by the state events.
 */
#include "core/game/match/live/ForceExitMatch.h"

#include "controller/bus/StateEvent.h"
#include "controller/bus/States.h"
#include "controller/state/StateController.h"
#include "core/game/match/MatchEvent.h"
#include "core/game/match/MatchModel.h"
#include "core/game/match/live/ResumeMatch.h"

namespace client {

INJECTABLE(ForceExitMatch)

void ForceExitMatch::postConstruct() {
    listen(MatchEvent::FORCE_EXIT, &ForceExitMatch::exit);
    listen(MatchEvent::EXIT, &ForceExitMatch::exit);
    listen(StateEvent::DISPLAYED, &ForceExitMatch::onDisplayed);
    listen(StateEvent::CANCELLED, &ForceExitMatch::onCancelled);
}

void ForceExitMatch::exit() {
    // Avoids switching to the screen that is already there.
    if (states_->state() != States::START_SCREEN) {
        send(StateEvent::SWITCH_STATE, {States::START_SCREEN});
    }
}

// Who hears of the reset finds no match any more.
void ForceExitMatch::onDisplayed(const StateChange& change) {
    if (!states_->inGame()) match_->clear();
    // The reset is for leaving the game: GAME to START_SCREEN sends both events, while a change
    // between two menus stops here.
    if (change.state == States::GAME || states_->prevState() != States::GAME) return;
    send(MatchEvent::RESET);
    send(MatchEvent::EXIT_GAME_MODE);
}

void ForceExitMatch::onCancelled(const StateChange& change) {
    // When the way into the game is called off, a resume still under way would lead there after
    // all.
    if (change.state == States::GAME) resume_->cancel();
}

}  // namespace client
