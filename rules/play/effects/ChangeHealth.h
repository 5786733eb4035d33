#pragma once

#include "base/BusListener.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class MapObjectIndex;

/// Changes the health of a piece.
class ChangeHealth : public BusListener {
public:
    /// Without `dispatchUpdate` the display is told later, by whoever shows the change.
    void execute(const Piece& piece, double amount, bool dispatchUpdate = true);
    void handleUpdates(const Piece& piece, bool dispatchUpdate = true);

private:
    Inject<MapObjectIndex> index_;
};

}  // namespace quill
