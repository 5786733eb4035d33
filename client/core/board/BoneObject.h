#pragma once

#include "client/core/board/GameObject.h"

namespace platform {
class Armature;
}

namespace quill {

/// A figure on bones. After everything that it plays once it goes back to its first clip.
class BoneObject : public GameObject {
public:
    BoneObject(ObjectView& view, std::string refId, platform::Point point,
               const ObjectOptions& options, std::string skeletonName, std::string clip);

    const std::string skeleton;

    void show(std::shared_ptr<platform::Armature> armature);
    bool has(const std::string& clip) const;
    /// Calls back at the end, or at once when there is no such clip yet.
    void playOnce(const std::string& clip, Done done);
    void loop(const std::string& clip);

    void loopDefault() override { loop(first_); }
    void setEdge(std::optional<std::uint32_t> rgb, double width = 1) override;
    void setResting(bool resting) override;

private:
    void release() override;
    /// Not on the line around the figure.
    void showFilter(const std::shared_ptr<platform::Filter>& filter) override;
    void onComplete();
    void finish(const std::string& clip, const std::vector<Done>& done);
    /// Differs from figure to figure, so that an army doesn't breathe as one.
    double phase() const;

    const std::string first_;
    std::shared_ptr<platform::Armature> armature_;
    std::optional<std::uint32_t> edge_;
    double edgeWidth_ = 1;
    bool resting_ = false;
};

}  // namespace quill
