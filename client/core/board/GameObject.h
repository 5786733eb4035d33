#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "platform/data/Geometry.h"
#include "platform/events/EventDispatcher.h"
#include "platform/tween/Property.h"

namespace platform {
class Container;
class DisplayObject;
class Filter;
}  // namespace platform

namespace quill {

class ObjectView;

/// What only some pictures on the board need.
struct ObjectOptions {
    platform::Point offset;  // of the picture, in its own pixels, to the right and down
    /// Pixels of the screen, down; it counts for who stands in front.
    double offsetZ = 0;
    double framesPerSecond = 60;
};

/// One picture on the board: where it stands, how it looks, and what it plays. It shows nothing
/// until its file is loaded.
class GameObject : public platform::EventDispatcher {
public:
    static constexpr platform::Event<> MOVED{"ObjectEvent.MOVED"};
    /// It looks different in any other way.
    static constexpr platform::Event<> CHANGED{"ObjectEvent.CHANGED"};
    static constexpr platform::Event<> REMOVED{"ObjectEvent.REMOVED"};
    static constexpr platform::Event<> ANIMATION_CHANGED{"ObjectEvent.ANIMATION_CHANGED"};

    using Done = std::function<void()>;

    GameObject(ObjectView& view, std::string refId, platform::Point point,
               const ObjectOptions& options);
    virtual ~GameObject();

    const std::string refId;

    platform::Point point() const;             // of the board
    double scaleX() const { return scaleX_; }  // negative when mirrored
    double scaleY() const { return scaleY_; }
    double rotation() const { return rotation_; }  // radians
    double alpha() const { return alpha_; }
    void setPoint(platform::Point point);
    /// The same in tiles, which hold in a window of any size.
    platform::Point place() const { return place_; }
    void setPlace(platform::Point place);
    void setScale(double x, double y);
    void setRotation(double radians);
    void setAlpha(double alpha);

    const ObjectOptions& options() const { return options_; }

    /// Holds the picture and stands at its place; its filter comes on top of the picture's own.
    const std::shared_ptr<platform::Container>& container() const { return container_; }
    /// Null until it is loaded.
    const std::shared_ptr<platform::DisplayObject>& picture() const { return picture_; }
    /// For this picture and every later one.
    void setFilter(std::shared_ptr<platform::Filter> filter);
    /// A line of this colour around the figure.
    virtual void setEdge(std::optional<std::uint32_t> rgb, double width = 1);

    /// Whether something of it is drawn at that point of the stage.
    bool isSeenAt(platform::Point stage) const;

    /// What is played now; empty until there is a picture of frames.
    const std::string& animation() const { return animation_; }
    /// Goes back to what it plays when nothing else happens.
    virtual void loopDefault() {}
    /// Calls back once at the end of what is played now, or at once when that is nothing.
    void whenComplete(Done done);
    /// Lets what is played for ever go on, or end with this pass.
    virtual void setResting(bool /*resting*/) {}

    /// It leaves the board. Whoever waits for the end of an animation waits in vain.
    void leave();
    bool hasLeft() const { return left_; }

protected:
    /// Brings the picture to its place on the screen.
    virtual void arrange();
    void setPicture(std::shared_ptr<platform::DisplayObject> picture);
    virtual void release() {}
    virtual void showFilter(const std::shared_ptr<platform::Filter>& filter);
    void setAnimation(std::string animation);
    void tellDone();

    ObjectView& view_;
    platform::Lifetime life_;
    std::vector<Done> waiting_;

private:
    friend class ObjectView;

    platform::Point place_;
    ObjectOptions options_;
    double scaleX_ = 1, scaleY_ = 1;
    double rotation_ = 0;
    double alpha_ = 1;
    bool left_ = false;
    std::string animation_;
    std::shared_ptr<platform::Container> container_;
    std::shared_ptr<platform::DisplayObject> picture_;
    std::shared_ptr<platform::Filter> filter_;
};

// For tweens; places in tiles.
inline constexpr platform::Property<GameObject> BOARD_X{
    "boardX", [](const GameObject& o) { return o.place().x; },
    [](GameObject& o, double x) {
        o.setPlace({x, o.place().y});
    }};
inline constexpr platform::Property<GameObject> BOARD_Y{
    "boardY", [](const GameObject& o) { return o.place().y; },
    [](GameObject& o, double y) {
        o.setPlace({o.place().x, y});
    }};

inline constexpr platform::Property<GameObject> OPACITY{
    "opacity", [](const GameObject& o) { return o.alpha(); },
    [](GameObject& o, double alpha) { o.setAlpha(alpha); }};

}  // namespace quill
