#pragma once

#include "client/core/match/MatchTalk.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class FigureMotion;
class MatchSounds;
class RemoteActionDisplay;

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

}  // namespace quill
