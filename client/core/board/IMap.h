#pragma once

#include <memory>

namespace platform {
class Texture;
}

namespace quill {

/// The board's ground, as it is shown.
class IMap {
public:
    virtual ~IMap() = default;

    /// Shows the picture under the board; the one before it is disposed of when that is wished.
    virtual void loadMap(std::shared_ptr<platform::Texture> picture, bool disposeOld) = 0;
};

}  // namespace quill
