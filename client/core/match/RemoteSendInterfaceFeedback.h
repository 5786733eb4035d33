#pragma once

#include "client/core/match/MatchTalk.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

/// Lets the other player see at what this one looks while it is their turn.
class RemoteSendInterfaceFeedback : public MatchTalk {
public:
    void postConstruct();

private:
    void onInspect(std::int32_t place) { sendCard("clickCard", place); }
    void onDismiss(std::int32_t place) { sendCard("dismissCard", place); }
    void sendCard(const char* type, std::int32_t place);
    void onSelect(const Piece& piece);
    bool isWatched() const;

    bool hasSelected_ = false;  // a piece, as the other player knows
};

}  // namespace quill
