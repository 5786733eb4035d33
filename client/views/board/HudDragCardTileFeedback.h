#pragma once

#include "base/BusListener.h"
#include "rules/state/map/Tile.h"

namespace quill {

class GetTileDisplayPoint;
class ObjectView;
class SoundSystem;

/// Flashes where a card was dropped that can't be played there.
class HudDragCardTileFeedback : public BusListener {
public:
    void postConstruct();

private:
    void showInvalid(const Tile& tile);

    Inject<GetTileDisplayPoint> points_;
    Inject<ObjectView> objects_;
    Inject<SoundSystem> sound_;
};

}  // namespace quill
