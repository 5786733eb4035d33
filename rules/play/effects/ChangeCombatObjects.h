#pragma once

#include <functional>

#include "base/BusListener.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class BoardDisplay;
class MatchModel;
struct MatchDataSet;

/// Changes which pieces are on the board, and brings everything that shows or indexes them in line.
class ChangeCombatObjects : public BusListener {
public:
    using Done = std::function<void()>;

    /// The only way for a match to become the current one.
    void loadNewMatch(const MatchDataSet& set, Done done = {});
    /// For a piece that was just added to the match.
    void addInstance(const Piece& piece, Done done = {}, bool refresh = true);
    void removeInstance(const Piece& piece, bool refresh = true);
    void updateDisplays(Done done = {});

private:
    Inject<BoardDisplay> display_;
    Inject<MatchModel> match_;
};

}  // namespace quill
