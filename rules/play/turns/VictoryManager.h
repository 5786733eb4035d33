#pragma once

#include <string>

#include "base/BusListener.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class CurrentPlayer;
class GameScreen;
class GetMainBase;
class InRealtimeMatchStrategy;
class MatchContent;
class MatchModel;
class PlaybackStateModel;

/// Decides who has won: whose castle still stands when the other one has fallen.
class VictoryManager : public BusListener {
public:
    static constexpr const char* TIE = "tie";

    void postConstruct();

    /// The winner's id, or TIE; empty while nobody has won. It looks at the board, until somebody
    /// has.
    const std::string& checkForVictor();
    /// The same without a look at the board.
    const std::string& quickVictor() const { return victor_; }
    /// Whether the player here has won.
    bool win() const;
    /// Whether the match is over for everybody around the rules.
    bool finalized() const { return finalized_; }
    /// Whether the player can do nothing more.
    bool lockActions() const;

    void setSurrenderInProgress(bool inProgress);

    /// Ends the match in the next frame if somebody has won.
    void show();

private:
    void onAction();
    void reset();
    Piece firstMainBase(const std::string& owner) const;
    void finalize();

    Inject<GetMainBase> castles_;
    Inject<CurrentPlayer> player_;
    Inject<GameScreen> screen_;
    Inject<InRealtimeMatchStrategy> live_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
    Inject<PlaybackStateModel> playback_;
    std::string victor_;
    bool finalized_ = false;
    bool surrenderInProgress_ = false;
};

}  // namespace quill
