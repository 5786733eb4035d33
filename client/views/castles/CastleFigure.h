#pragma once

#include <memory>
#include <string>

#include "client/ui/Panel.h"

namespace platform {
class Armature;
class Display;
}  // namespace platform

namespace quill {

class BoneAssetLoader;
class ObjectSpriteRepository;

/// A player's castle as it stands on the board, as soon as it is loaded. Its foot lies 41 below its
/// place.
class CastleFigure : public Panel {
public:
    CastleFigure() { setTouchable(false); }

    /// Without a name, and when the castle has no figure, it is the one that everybody has.
    void show(const std::string& castle);
    void dispose() override;

private:
    void appear(const std::string& skeleton);
    void remove();

    Inject<BoneAssetLoader> bones_;
    Inject<ObjectSpriteRepository> sprites_;
    Inject<platform::Display> display_;
    std::string castle_;
    std::shared_ptr<platform::Armature> figure_;
};

}  // namespace quill
