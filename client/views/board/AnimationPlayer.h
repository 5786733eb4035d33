#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/Chain.h"
#include "base/Inject.h"
#include "client/views/board/AnimationManager.h"
#include "platform/data/Geometry.h"

namespace quill {

class AnimationRepository;
class BoneAssetLoader;
class ObjectView;
class TextureAtlasLoader;
struct AnimationRequest;

/// What one animation shows and plays: frames of a sheet, or else a clip of a skeleton.
struct AnimationPicture {
    std::string sheet;
    std::string asset;
    std::string bone;
    std::string clip = "default";
    std::string sound;
    double continueTime = 0;  // seconds until others may go on; 0: at the end
    double scale = 1;

    bool isEmpty() const { return bone.empty() && (sheet.empty() || asset.empty()); }
};

/// Shows animations that play once at places of the board.
class AnimationPlayer {
public:
    /// Empty for a name that the table of animations doesn't have.
    AnimationPicture find(std::string_view name, bool isFoil) const;
    AnimationPicture find(const AnimationRequest& request) const;

    Chain<> load(AnimationPicture picture);
    /// Plays it at all points; it is over with the first that ends.
    Chain<> play(AnimationManager::Id id, AnimationPicture picture,
                 std::vector<platform::Point> points, std::int32_t layer);
    /// Shows it under a name of the caller's.
    void show(const std::string& refId, const AnimationPicture& picture, platform::Point point,
              std::int32_t layer);

private:
    Inject<AnimationManager> manager_;
    Inject<AnimationRepository> animations_;
    Inject<BoneAssetLoader> bones_;
    Inject<ObjectView> objects_;
    Inject<TextureAtlasLoader> sheets_;
};

}  // namespace quill
