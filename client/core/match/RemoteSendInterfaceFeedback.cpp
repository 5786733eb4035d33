#include "client/core/match/RemoteSendInterfaceFeedback.h"

#include "client/core/controls/HudCardEvent.h"
#include "platform/data/Json.h"
#include "rules/play/show/PlayerGameControlsEvent.h"
#include "rules/state/match/InRealtimeMatchStrategy.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(RemoteSendInterfaceFeedback)

void RemoteSendInterfaceFeedback::postConstruct() {
    using Feedback = RemoteSendInterfaceFeedback;
    listen(HudCardEvent::CARD_INSPECT, &Feedback::onInspect);
    listen(HudCardEvent::CANCEL_CARD_INSPECT, &Feedback::onDismiss);
    listen(PlayerGameControlsEvent::DID_MANUAL_SELECT, &Feedback::onSelect);
}

bool RemoteSendInterfaceFeedback::isWatched() const {
    return live_->isActive() && isOwnTurn() && !match_->current()->isSinglePlayer;
}

void RemoteSendInterfaceFeedback::sendCard(const char* type, std::int32_t place) {
    if (isWatched()) tell(wire::InterfaceEvent{.type = type, .displayPosition = place});
}

void RemoteSendInterfaceFeedback::onSelect(const Piece& piece) {
    if (!isWatched() || (!piece && !hasSelected_)) return;
    hasSelected_ = piece != nullptr;
    tell(wire::InterfaceEvent{.type = "select", .selected = piece ? piece->id() : ""});
}

}  // namespace quill
