#pragma once

#include "base/BusListener.h"
#include "client/core/board/IMap.h"

namespace platform {
class Display;
}

namespace quill {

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

}  // namespace quill
