/*
 * Turns challenges, whether they come over the socket or as a notification, into questions to the
 * player. onChallenged notes the challenger in questions_, wait holds the question back until
 * loading allows it, and show opens the dialog or tries again later. An entry in questions_ means
 * that the challenge still stands; onOver and decline remove it, and the delayed steps look there
 * before they act. After a new connection, unsure_ collects the challengers whom the server has
 * yet to name again.
 */
#include <map>
#include <utility>
#include <vector>

#include "client/controller/BusDispatcher.h"
#include "client/controller/CallbackAfterLoads.h"
#include "client/controller/DialogPopupController.h"
#include "client/controller/TapPause.h"
#include "client/controller/View.h"
#include "client/controller/WindowEvent.h"
#include "client/core/account/User.h"
#include "client/core/match/MatchActivity.h"
#include "client/core/matchmaking/StartMatchModel.h"
#include "client/core/notifications/NotificationsEvent.h"
#include "client/core/packs/UserPacksModel.h"
#include "client/framework/sockets/SocketService.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "rules/state/content/GameMode.h"
#include "rules/state/outside/GameScreen.h"
#include "wire/messages/Matchmaking.h"

namespace quill {

/// Asks the player whether they want to play against somebody who has challenged them.
class RealtimeMatchRequestHandler : public BusDispatcher {
public:
    void postConstruct();

private:
    void onMessage(const wire::MatchRequested& request);
    void onOver(const wire::MatchRequestOver& over);
    void onNewLine(const wire::UpdateStatus& status);
    void takeBackUnsure();
    void onChallenged(const MatchChallenge& challenge);
    void wait(const MatchChallenge& challenge);
    void show(const MatchChallenge& challenge);
    void decline(const MatchChallenge& challenge);

    Inject<CallbackAfterLoads> afterLoads_;
    Inject<DialogPopupController> dialogs_;
    Inject<GameScreen> screen_;
    Inject<MatchActivity> activity_;
    Inject<SocketService> socket_;
    Inject<SoundSystem> sound_;
    Inject<StartMatchModel> start_;
    Inject<TapPause> pause_;
    Inject<User> user_;
    Inject<UserPacksModel> packs_;
    std::map<std::string, std::weak_ptr<View>> questions_;  // by challenger; null until shown
    std::vector<std::string> unsure_;  // challengers who may have gone with the last line
};

INJECTABLE(RealtimeMatchRequestHandler)

void RealtimeMatchRequestHandler::postConstruct() {
    using Handler = RealtimeMatchRequestHandler;
    listen(NotificationsEvent::CHALLENGED, &Handler::onChallenged);
    socket_->addListener(life_, this, &Handler::onMessage);
    socket_->addListener(life_, this, &Handler::onOver);
    socket_->addListener(life_, this, &Handler::onNewLine);
}

void RealtimeMatchRequestHandler::onMessage(const wire::MatchRequested& request) {
    // The server has named this challenger again, so takeBackUnsure must leave their question
    // alone.
    std::erase(unsure_, request.fromUser);
    onChallenged({request.fromUser, request.name, request.gameMode});
}

void RealtimeMatchRequestHandler::onOver(const wire::MatchRequestOver& over) {
    // For an unknown challenger the brackets create an empty entry, which the next line removes,
    // so nothing is taken back. The dialog has to be fetched first because its pointer goes with
    // the entry.
    const auto question = questions_[over.fromUser].lock();
    questions_.erase(over.fromUser);
    if (!question) return;
    pause_->begin();
    dialogs_->takeBack(question);
}

/// The server asks again at once about every challenge that still stands.
void RealtimeMatchRequestHandler::onNewLine(const wire::UpdateStatus&) {
    // Everyone with an open question is doubted until onMessage strikes them off. With questions
    // from A and B, and only A asked again within the second, B's is taken back.
    unsure_.clear();
    for (const auto& [from, question] : questions_) unsure_.push_back(from);
    restart(1, &RealtimeMatchRequestHandler::takeBackUnsure);
}

void RealtimeMatchRequestHandler::takeBackUnsure() {
    // The exchange empties the member before the first question is taken back, so the loop runs
    // over a list of its own.
    for (const std::string& from : std::exchange(unsure_, {})) onOver({from});
}

void RealtimeMatchRequestHandler::onChallenged(const MatchChallenge& challenge) {
    // try_emplace leaves an existing entry as it is, so a repeated challenge doesn't lose track of
    // the dialog that already shows.
    questions_.try_emplace(challenge.requestFrom);
    wait(challenge);
}

void RealtimeMatchRequestHandler::wait(const MatchChallenge& challenge) {
    // The challenge is captured by value, since the reference may be gone when the callback runs.
    afterLoads_->executeBehindTitle(life_.guard([this, challenge] { show(challenge); }));
}

void RealtimeMatchRequestHandler::show(const MatchChallenge& challenge) {
    const std::string& from = challenge.requestFrom;
    // The challenge may have been withdrawn while this call was waiting; its missing entry also
    // ends the retries below.
    const bool isOver = !questions_.contains(from);
    if (isOver || from == user_->userId()) return;
    // An answer that is on its way may be lost. Whoever accepts would never see the cards that are
    // just being turned, and a result would hide the next match.
    const bool isBusy = start_->isAwaiting(from) || packs_->inProgress ||
                        (screen_->inGame() && activity_->isOver());
    // The retry goes through wait and not straight back to show, because something may be loading
    // again by then.
    if (isBusy) return after(1, &RealtimeMatchRequestHandler::wait, challenge);
    const std::string& mode = challenge.gameMode;
    // The plain text serves standard matches and challenges without a mode; a mode "x" is looked
    // up as "friendMatch.gameMode.x".
    const std::string key = mode.empty() || mode == GameMode::STANDARD
                                ? "dialog.liveMatch.challenged.body"
                                : "friendMatch.gameMode." + mode;
    const auto dialog = dialogs_->confirm(localeText(key, {challenge.requestName, mode}),
                                          localeText("dialog.liveMatch.challenged.cancel"),
                                          localeText("dialog.liveMatch.challenged.confirm"));
    // It may be there already.
    if (std::exchange(questions_[from], dialog).lock() != dialog) {
        sound_->playSound(SoundKey::NOTIFICATION);
        pause_->begin();
    }
    // Shared by the cancel button and the accept call, which gets it as a callback, so both ways
    // of refusing end in decline.
    const auto refuse = [this, challenge] { decline(challenge); };
    dialog->events().listen(WindowResult::CONFIRMED, life_, [this, challenge, refuse] {
        start_->acceptRealtimeRequest(challenge.requestFrom, challenge.gameMode, refuse);
    });
    dialog->events().listen(WindowResult::CANCELLED_WITH_BUTTON, life_, refuse);
}

// The erased entry doubles as a guard: a second refusal of the same challenge finds none and sends
// nothing.
void RealtimeMatchRequestHandler::decline(const MatchChallenge& challenge) {
    // Its sender may have withdrawn it while the player chose a deck.
    if (questions_.erase(challenge.requestFrom) == 0) return;
    socket_->send(ServerName::MULTIPLAYER_SERVER, wire::DeclineRequest{challenge.requestFrom});
}

}  // namespace quill
