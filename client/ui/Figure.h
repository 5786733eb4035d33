#pragma once

#include <string>

#include "client/ui/Group.h"
#include "platform/display/AnimationClock.h"

namespace platform {
class Armature;
class Display;
}  // namespace platform

namespace quill {

class BoneAssetLoader;

/// A figure on bones that moves while it lies on the screen. It comes when its pictures are loaded.
class Figure : public Group {
public:
    /// Castles and units of the board stand so far below their place.
    static constexpr double FOOT = 41;

    explicit Figure(std::string bones = {}) : first_(std::move(bones)) {}
    void postConstruct();

    /// Another figure takes the place of this one as soon as it is loaded.
    void show(const std::string& bones);
    /// Null until it is loaded.
    const std::shared_ptr<platform::Armature>& armature() const { return armature_; }
    /// Small ones that hardly move may be calm.
    void setPace(platform::Pace pace);

    void dispose() override;

private:
    void appear(const std::string& bones);
    void breathe();

    Inject<BoneAssetLoader> loader_;
    Inject<platform::Display> display_;
    std::string first_;
    std::string bones_;
    platform::Pace pace_ = platform::Pace::SMOOTH;
    std::shared_ptr<platform::Armature> armature_;
};

}  // namespace quill
