#pragma once

#include "controller/bus/BusListener.h"
#include "core/game/gameplay/map/assets/IMap.h"

namespace platform {
class Display;
}

namespace client {

class TextureRestore;
class UIScaling;
class WorldDisplay;

/// Shows the picture of the map under the board.
class MapController : public IMap, public BusListener {
public:
    void postConstruct();

    void loadMap(std::shared_ptr<platform::Texture> picture, bool disposeOld) override;

private:
    void draw();

    Inject<platform::Display> display_;
    Inject<TextureRestore> restore_;
    Inject<UIScaling> scaling_;
    Inject<WorldDisplay> world_;
    std::shared_ptr<platform::Texture> picture_;
};

}  // namespace client
