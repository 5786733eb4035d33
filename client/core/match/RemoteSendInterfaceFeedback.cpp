/*
 * Exchanges gestures that are not actions: the card or piece at which the player with the turn is
 * looking. One half hears local events and sends them while isWatched() holds. The other receives
 * the opponent's and turns them into card events or a mark on a piece. They carry no numbers and
 * are not repeated, so one that gets lost is simply not seen.
 */
#include "client/core/controls/HudCardEvent.h"
#include "client/core/match/MatchTalk.h"
#include "client/core/match/RemoteActionDisplay.h"
#include "client/framework/sockets/SocketService.h"
#include "client/framework/sound/SoundKey.h"
#include "rules/play/show/FigureMotion.h"
#include "rules/play/show/MatchSounds.h"
#include "rules/play/show/PlayerGameControlsEvent.h"
#include "rules/state/actions/ActionEvent.h"
#include "rules/state/match/InRealtimeMatchStrategy.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/TurnEvent.h"
#include "rules/state/pieces/ICombatObjectInstance.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

/// Lets each player see at what the one looks who has the turn: a card of their hand, a piece.
class RemoteSendInterfaceFeedback : public MatchTalk {
public:
    void postConstruct();

private:
    void onInspect(std::int32_t place) { sendCard("clickCard", place); }
    void onDismiss(std::int32_t place) { sendCard("dismissCard", place); }
    void sendCard(const char* type, std::int32_t place);
    void onSelect(const Piece& piece);
    bool isWatched() const;

    void onEvent(const wire::ShowInterfaceEvent& event);
    void show(const std::string& piece);
    void forget() { show({}); }

    Inject<FigureMotion> figures_;
    Inject<MatchSounds> sounds_;
    Inject<RemoteActionDisplay> display_;
    bool hasSelected_ = false;  // a piece, as the other player knows
    std::string shown_;         // the id of the one that they have selected
};

INJECTABLE(RemoteSendInterfaceFeedback)

void RemoteSendInterfaceFeedback::postConstruct() {
    using Feedback = RemoteSendInterfaceFeedback;
    listen(HudCardEvent::CARD_INSPECT, &Feedback::onInspect);
    listen(HudCardEvent::CANCEL_CARD_INSPECT, &Feedback::onDismiss);
    listen(PlayerGameControlsEvent::DID_MANUAL_SELECT, &Feedback::onSelect);
    // A played action or a new turn ends the mark, since no message from the other side has to do
    // so.
    listen(ActionEvent::PLAY_FROM_REALTIME, &Feedback::forget);
    listen(TurnEvent::NEW_TURN, &Feedback::forget);
    socket_->addListener(life_, this, &Feedback::onEvent);
}

bool RemoteSendInterfaceFeedback::isWatched() const {
    // Nothing is sent in the opponent's turn or in single player, where no other person is
    // watching.
    return live_->isActive() && isOwnTurn() && !match_->current()->isSinglePlayer;
}

void RemoteSendInterfaceFeedback::sendCard(const char* type, std::int32_t place) {
    if (isWatched()) tell(wire::InterfaceEvent{.type = type, .displayPosition = place});
}

void RemoteSendInterfaceFeedback::onSelect(const Piece& piece) {
    // Letting go of a piece is worth a message only if a selection was sent before.
    if (!isWatched() || (!piece && !hasSelected_)) return;
    hasSelected_ = piece != nullptr;
    // An empty id says that nothing is selected any more; on the other side it takes the mark away
    // through show().
    tell(wire::InterfaceEvent{.type = "select", .selected = piece ? piece->id() : ""});
}

void RemoteSendInterfaceFeedback::onEvent(const wire::ShowInterfaceEvent& event) {
    // Gestures that arrive while an action or a turn switch is being shown are dropped, not kept
    // for later.
    if (!isForMatch(event) || display_->showing()) return;
    if (event.type == "clickCard") {
        // Looking at a card takes the mark off the piece; putting the card back does not restore
        // it.
        forget();
        send(HudCardEvent::SHOW_CARD_INSPECT, event.displayPosition);
    } else if (event.type == "dismissCard") {
        send(HudCardEvent::SHOW_CARD_DISMISS, event.displayPosition);
    } else if (event.type == "select") {
        show(event.selected);
    }
}

void RemoteSendInterfaceFeedback::show(const std::string& piece) {
    // The same id again neither plays the sound twice nor sets the mark anew.
    if (piece == shown_) return;
    // The piece marked before may have left the board since, so it is looked up by id and skipped
    // if it is gone.
    if (const Piece before = match_->getExistingCombatObject(shown_)) {
        figures_->showSelected(before, false);
    }
    // Stored even if no such piece is found, so shown_ follows what the other player last
    // reported.
    shown_ = piece;
    if (const Piece now = match_->getExistingCombatObject(piece)) {
        sounds_->play(SoundKey::SELECT_UNIT);
        figures_->showSelected(now, true);
    }
}

}  // namespace quill
