#pragma once

#include "client/core/board/GameObject.h"

namespace platform {
class FrameClip;
class Texture;
}  // namespace platform

namespace quill {

/// A picture of a sheet, or several that follow each other. The point (250, 190) of each whole
/// picture lies where the object stands.
class SheetObject : public GameObject {
public:
    using Frames = std::vector<std::shared_ptr<platform::Texture>>;
    using GameObject::GameObject;

    /// What it shows when nothing else happens. Without frames it stays without a picture.
    void show(const Frames& frames, const std::string& key);
    /// Calls back at the end, or at once without frames or a picture.
    void playOnce(const Frames& frames, const std::string& key, Done done);
    void loop(const Frames& frames, const std::string& key);

    void loopDefault() override { loop(first_, firstKey_); }
    void setResting(bool resting) override;

private:
    void release() override;
    void onComplete();

    Frames first_;
    std::string firstKey_;
    std::shared_ptr<platform::FrameClip> clip_;
    bool resting_ = false;
};

}  // namespace quill
