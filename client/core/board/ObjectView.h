#pragma once

#include <map>
#include <memory>
#include <string>

#include "base/BusListener.h"
#include "client/core/board/BoneSwapList.h"
#include "client/core/board/GameObject.h"
#include "platform/tween/Ease.h"
#include "rules/state/map/Tile.h"

namespace platform {
class AnimationClock;
class Container;
class Display;
}  // namespace platform

namespace quill {

class BoneAssetLoader;
class BoneObject;
class Debug;
class PerspectiveScale;
class TextureAtlasLoader;
class UIScaling;

/// Frames of a sheet, or a clip of a skeleton when no sheet is named.
struct ObjectAnimation {
    std::string sheet;
    std::string key;
};

/// All pictures on the board. Each has a name by which others find it, and lies in a layer, where
/// who stands farther in front covers the others. What is asked of a picture that isn't there does
/// nothing, and who waits for it is called back at once.
class ObjectView : public BusListener {
public:
    using Done = std::function<void()>;
    using Object = std::shared_ptr<GameObject>;

    ObjectView();
    ~ObjectView() override;

    const std::shared_ptr<platform::Container>& display() const { return display_; }

    // Each takes the place of what had the name before.
    /// The tile as it is drawn.
    void showTile(Tile tile, std::int32_t layer, const std::string& refId, std::uint32_t rgb);
    void fromSpritesheet(const std::string& sheet, const std::string& key, std::int32_t layer,
                         const std::string& refId, platform::Point point,
                         const ObjectOptions& options = {});
    /// The same figure under the same name stays as it is.
    void fromBoneAnimation(const std::string& skeleton, const std::string& clip,
                           const BoneSwapList& swaps, std::int32_t layer, const std::string& refId,
                           platform::Point point, const ObjectOptions& options = {});
    void remove(const std::string& refId);
    void clear();

    /// Null when there is none.
    Object find(const std::string& refId) const;
    bool isReady(const std::string& refId) const { return find(refId) != nullptr; }

    void move(const std::string& refId, platform::Point point, double seconds, platform::Ease ease,
              Done done = {});
    void setPoint(const std::string& refId, platform::Point point);
    void setScale(const std::string& refId, double x, double y);
    void setAlpha(const std::string& refId, double alpha);
    void rotate(const std::string& refId, double degrees);

    bool hasAnimation(const std::string& refId, const ObjectAnimation& animation) const;
    void play(const std::string& refId, const ObjectAnimation& animation, Done done = {});
    void loop(const std::string& refId, const ObjectAnimation& animation);
    void loopDefaultAnimation(const std::string& refId);
    void whenComplete(const std::string& refId, Done done);
    // Its name is free at once, and the picture goes when it has played the clip or faded.
    void playLast(const std::string& refId, const std::string& clip);
    void fadeAway(const std::string& refId, double seconds);

    /// The window has another size now.
    void placeAll();
    /// Something happens: what moves for ever goes on moving, for a while.
    void wake();

    // For the objects.
    platform::Point project(platform::Point point) const;
    /// Of a tile, which may have fractions, and the way back.
    platform::Point cornerOf(platform::Point tile) const;
    platform::Point toTiles(platform::Point point) const;
    platform::Point scaleAt(platform::Point point) const;
    void sort(const GameObject& object);
    platform::AnimationClock& clock() const;
    platform::Tweener& tweener() const { return *tweener_; }

private:
    void add(const Object& object, std::int32_t layer);
    void show(BoneObject& object, const BoneSwapList& swaps);
    void rest();
    /// Gives the object a name that nobody knows.
    std::string rename(const std::string& refId);
    platform::Container& layer(std::int32_t number);

    Inject<platform::Display> gpu_;
    Inject<BoneAssetLoader> bones_;
    Inject<TextureAtlasLoader> sheets_;
    Inject<Debug> debug_;
    Inject<PerspectiveScale> perspective_;
    Inject<UIScaling> scaling_;
    std::shared_ptr<platform::Container> display_;
    std::map<std::int32_t, std::shared_ptr<platform::Container>> layers_;
    std::map<std::string, Object, std::less<>> objects_;
    int renamed_ = 0;
    bool resting_ = false;
};

}  // namespace quill
