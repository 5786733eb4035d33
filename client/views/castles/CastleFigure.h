#pragma once

#include <string>

#include "client/ui/Figure.h"

namespace quill {

class ObjectSpriteRepository;

/// A player's castle as it stands on the board.
class CastleFigure : public Figure {
public:
    CastleFigure() {
        setTouchable(false);
        setPace(platform::Pace::CALM);
    }
    /// Without a name it is the one that everybody has.
    void showCastle(const std::string& castle);

private:
    Inject<ObjectSpriteRepository> sprites_;
};

}  // namespace quill
