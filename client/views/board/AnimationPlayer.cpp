#include "client/views/board/AnimationPlayer.h"

#include "client/core/board/ObjectView.h"
#include "client/core/looks/LookTables.h"
#include "client/framework/assets/BoneAssetLoader.h"
#include "client/framework/assets/TextureAtlasLoader.h"
#include "rules/play/show/AnimationRequests.h"

namespace quill {

INJECTABLE(AnimationPlayer)

AnimationPicture AnimationPlayer::find(std::string_view name, bool isFoil) const {
    const AnimationData* const row = animations_->getData(name);
    if (!row) return {};
    AnimationPicture picture = {.sheet = row->sheet,
                                .asset = row->asset,
                                .bone = row->boneAnimation,
                                .sound = row->sound,
                                .continueTime = row->continueTime / 1000.0,
                                .scale = row->scale};
    std::string clip = row->boneAnimationKey;
    if (isFoil && !row->foilSheet.empty()) {
        picture.sheet = row->foilSheet;
        picture.asset = row->foilAsset;
    }
    if (isFoil && !row->foilBoneAnimation.empty()) {
        picture.bone = row->foilBoneAnimation;
        if (!row->foilBoneAnimationKey.empty()) clip = row->foilBoneAnimationKey;
    }
    if (!clip.empty()) picture.clip = clip;
    return picture;
}

AnimationPicture AnimationPlayer::find(const AnimationRequest& request) const {
    if (!request.name.empty()) return find(request.name, request.isFoil);
    return {.sheet = request.sheet, .asset = request.asset, .sound = request.sound};
}

Chain<> AnimationPlayer::load(AnimationPicture picture) {
    co_await answered([&](Done done) {
        if (!picture.sheet.empty()) {
            sheets_->preload(picture.sheet, std::move(done));
        } else if (!picture.bone.empty()) {
            bones_->preload(picture.bone, std::move(done));
        } else {
            done();
        }
    });
}

void AnimationPlayer::show(const std::string& refId, const AnimationPicture& picture,
                           platform::Point point, std::int32_t layer) {
    if (picture.sheet.empty()) {
        objects_->fromBoneAnimation(picture.bone, picture.clip, {}, layer, refId, point);
    } else {
        objects_->fromSpritesheet(picture.sheet, picture.asset, layer, refId, point);
    }
    if (picture.scale != 1) objects_->setScale(refId, picture.scale, picture.scale);
}

Chain<> AnimationPlayer::play(AnimationManager::Id id, AnimationPicture picture,
                              std::vector<platform::Point> points, std::int32_t layer) {
    if (picture.isEmpty() || points.empty()) co_return;
    co_await load(picture);
    std::vector<std::string> shown;
    for (const platform::Point point : points) {
        shown.push_back(manager_->addObject(id));
        show(shown.back(), picture, point, layer);
    }
    co_await answered([&](Done done) { objects_->whenComplete(shown.front(), std::move(done)); });
    for (const std::string& refId : shown) objects_->remove(refId);
}

}  // namespace quill
