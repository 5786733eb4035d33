#include "base/BusListener.h"
#include "client/controller/MenuEvent.h"
#include "client/controller/StateController.h"
#include "client/controller/StateEvent.h"
#include "client/controller/States.h"
#include "client/core/match/ResumeMatch.h"
#include "rules/state/actions/ActionEvent.h"
#include "rules/state/actions/TurnActions.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/match/MatchModel.h"

namespace quill {

/// Leads out of a match that is given up, can't go on or is over, and forgets it once another
/// screen is shown.
class ForceExitMatch : public BusListener {
public:
    void postConstruct();

private:
    void surrender();
    void exit();
    void onDisplayed(const StateChange& change);
    void onCancelled(const StateChange& change);

    Inject<CurrentPlayer> player_;
    Inject<MatchModel> match_;
    Inject<ResumeMatch> resume_;
    Inject<StateController> states_;
};

INJECTABLE(ForceExitMatch)

void ForceExitMatch::postConstruct() {
    listen(MenuEvent::SURRENDER_CONFIRMED, &ForceExitMatch::surrender);
    listen(MatchEvent::FORCE_EXIT, &ForceExitMatch::exit);
    listen(MatchEvent::EXIT, &ForceExitMatch::exit);
    listen(StateEvent::DISPLAYED, &ForceExitMatch::onDisplayed);
    listen(StateEvent::CANCELLED, &ForceExitMatch::onCancelled);
}

void ForceExitMatch::surrender() {
    if (match_->current()) send(ActionEvent::DO, std::make_shared<SurrenderAction>(player_->id()));
}

void ForceExitMatch::exit() {
    if (states_->state() != States::START_SCREEN) {
        send(StateEvent::SWITCH_STATE, {States::START_SCREEN});
    }
}

// Who hears of the reset finds no match any more.
void ForceExitMatch::onDisplayed(const StateChange& change) {
    if (!states_->inGame()) match_->clear();
    if (change.state == States::GAME || states_->prevState() != States::GAME) return;
    send(MatchEvent::RESET);
    send(MatchEvent::EXIT_GAME_MODE);
}

void ForceExitMatch::onCancelled(const StateChange& change) {
    if (change.state == States::GAME) resume_->cancel();
}

}  // namespace quill
