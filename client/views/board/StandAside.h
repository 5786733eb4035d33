#pragma once

#include "base/BusListener.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class CombatObjectDisplay;
class MatchModel;
class ObjectView;
class PlatformConstants;
class PointedTiles;
class WorldDisplay;
struct BoardPointer;

/// Lets those step back who stand before the piece under the mouse.
class StandAside : public BusListener {
public:
    void postConstruct();

private:
    void onMove(const BoardPointer& pointer);
    void lookAt(const Piece& piece);

    Inject<CombatObjectDisplay> display_;
    Inject<MatchModel> match_;
    Inject<ObjectView> objects_;
    Inject<PlatformConstants> platform_;
    Inject<PointedTiles> pointed_;
    Inject<WorldDisplay> world_;
    Piece piece_;  // under the mouse
};

}  // namespace quill
