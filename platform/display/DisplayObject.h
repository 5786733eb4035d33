#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <type_traits>
#include <vector>

#include "platform/data/Geometry.h"
#include "platform/events/EventDispatcher.h"
#include "platform/tween/Property.h"

namespace platform {

class Canvas;
class Container;
class Display;
class Filter;
class Painter;
struct Scene;

/// Events that every display object may tell; others are named by their senders.
namespace DisplayEvent {
/// The object, or a parent of it, came on the display or left it. Told to all that lie inside.
inline constexpr Event<> ADDED_TO_STAGE{"addedToStage"};
inline constexpr Event<> REMOVED_FROM_STAGE{"removedFromStage"};
/// Once a frame while the object is on the display; the data are the seconds since the last one.
inline constexpr Event<double> FRAME{"enterFrame"};
}  // namespace DisplayEvent

/// Everything that can lie on the display. Made by std::make_shared, held by its parent and by
/// whoever else needs it, and compared by identity.
///
/// Its place in the parent: the pivot (in own, unscaled units) comes to (x, y); scale, then
/// rotation act about it. Alpha multiplies downwards. An invisible object is neither drawn nor
/// touched; an untouchable one lets touches through, for itself and for all inside it. Alpha plays
/// no part in touching.
class DisplayObject : public std::enable_shared_from_this<DisplayObject> {
public:
    DisplayObject();
    virtual ~DisplayObject();
    DisplayObject(const DisplayObject&) = delete;
    DisplayObject& operator=(const DisplayObject&) = delete;

    double x() const { return x_; }
    double y() const { return y_; }
    double pivotX() const { return pivotX_; }
    double pivotY() const { return pivotY_; }
    double scaleX() const { return scaleX_; }
    double scaleY() const { return scaleY_; }
    double rotation() const { return rotation_; }  // radians, clockwise on the screen
    double alpha() const { return alpha_; }
    bool visible() const { return visible_; }
    bool touchable() const { return touchable_; }

    virtual void setX(double x);
    virtual void setY(double y);
    virtual void setPivotX(double x);
    virtual void setPivotY(double y);
    virtual void setScaleX(double scale);  // negative mirrors
    virtual void setScaleY(double scale);
    virtual void setRotation(double radians);
    virtual void setAlpha(double alpha);
    virtual void setVisible(bool visible);
    virtual void setTouchable(bool touchable);

    void moveTo(double x, double y);
    void setScale(double scale);
    void setPivot(double x, double y);

    /// The extent in the parent's units, after the own scale. Setting it changes the scale.
    /// Controls (nine-slice pictures, texts) have a layout size of their own instead, and scale
    /// comes on top.
    virtual double width() const;
    virtual double height() const;
    virtual void setWidth(double width);
    virtual void setHeight(double height);

    /// What is drawn, in own units; empty when nothing is.
    virtual Rectangle contentBounds() const = 0;
    /// The bounds in the units of another object on the same tree; of the stage when it is null.
    Rectangle boundsIn(const DisplayObject* space) const;

    Matrix toParent() const;
    Matrix toStage() const;
    Point localToStage(Point point) const { return toStage().apply(point); }
    Point stageToLocal(Point point) const { return toStage().inverse().apply(point); }

    Container* parent() const { return parent_; }
    bool isOnStage() const;
    void removeFromParent(bool dispose = false);

    /// The topmost touchable object under the point (own units), or null.
    virtual DisplayObject* hitTest(Point local);

    /// Drawn and touched only inside this rectangle, in own units; sides stay parallel to the
    /// screen.
    const std::optional<Rectangle>& clip() const;
    void setClip(std::optional<Rectangle> clip);

    const std::shared_ptr<Filter>& filter() const;
    virtual void setFilter(std::shared_ptr<Filter> filter);

    /// Any name that helps to find the object in a listing of the tree.
    const std::string& name() const;
    void setName(std::string name);

    /// Releases what the object holds (children, listeners, textures that it owns). It stays safe
    /// to touch afterwards and does nothing more.
    virtual void dispose();
    bool disposed() const { return disposed_; }

    /// The object's own events; they don't bubble.
    EventDispatcher& events();
    template <class Data>
    bool hasListener(const Event<Data>& event) const {
        return events_ && events_->hasListener(event);
    }
    template <class Data>
    void tell(const Event<Data>& event, std::type_identity_t<Data> data = {}) {
        if (!hasListener(event)) return;
        const auto alive = shared_from_this();
        events_->send(event, data);
    }

    const Lifetime& life() const;

    /// Draws the object itself, without place, clip and filter: the caller has seen to those.
    virtual void draw(Painter& painter) = 0;

protected:
    /// Says that the next frame looks different.
    void changed();
    /// Takes the matrix in place of position, pivot, scale and rotation: what hangs on a bone may
    /// also be slanted.
    void placeBy(const Matrix& matrix);

private:
    friend class Canvas;
    friend class Container;
    friend class Display;
    friend struct Scene;
    struct Rare;  // what few objects have
    using Objects = std::vector<std::shared_ptr<DisplayObject>>;

    Rare& rare() const;
    void turn();
    static unsigned char stanceOf(const Matrix& matrix);
    /// What lies inside the own clip.
    Rectangle shownBounds() const;
    bool takesTouchAt(Point local) const;
    /// Comes on a display, or leaves it for null, with all that lies inside; adds those who listen
    /// for that.
    virtual void enter(Scene* scene, Objects& listeners);
    void tellMove(Scene* scene);
    void listInScene();

    // What is read for each frame lies together.
    Scene* scene_ = nullptr;
    double x_ = 0, y_ = 0;
    double pivotX_ = 0, pivotY_ = 0;
    double a_ = 1, d_ = 1, b_ = 0, c_ = 0;  // what scale and rotation make of the matrix
    double alpha_ = 1;
    mutable std::unique_ptr<Rare> rare_;
    bool visible_ = true;
    /// What a parent and its child both are, the child also is on the screen.
    enum Stance : unsigned char { UPRIGHT = 1, UNSCALED = 2 };
    unsigned char stance_ = UPRIGHT | UNSCALED;
    bool touchable_ = true;
    bool disposed_ = false;
    double scaleX_ = 1, scaleY_ = 1;
    double rotation_ = 0;
    Container* parent_ = nullptr;
    std::unique_ptr<EventDispatcher> events_;
};

/// The properties that tweens change.
inline constexpr Property<DisplayObject> X{"x", [](const DisplayObject& o) { return o.x(); },
                                           [](DisplayObject& o, double v) { o.setX(v); }};
inline constexpr Property<DisplayObject> Y{"y", [](const DisplayObject& o) { return o.y(); },
                                           [](DisplayObject& o, double v) { o.setY(v); }};
inline constexpr Property<DisplayObject> SCALE_X{
    "scaleX", [](const DisplayObject& o) { return o.scaleX(); },
    [](DisplayObject& o, double v) { o.setScaleX(v); }};
inline constexpr Property<DisplayObject> SCALE_Y{
    "scaleY", [](const DisplayObject& o) { return o.scaleY(); },
    [](DisplayObject& o, double v) { o.setScaleY(v); }};
inline constexpr Property<DisplayObject> ROTATION{
    "rotation", [](const DisplayObject& o) { return o.rotation(); },
    [](DisplayObject& o, double v) { o.setRotation(v); }};
inline constexpr Property<DisplayObject> ALPHA{"alpha",
                                               [](const DisplayObject& o) { return o.alpha(); },
                                               [](DisplayObject& o, double v) { o.setAlpha(v); }};
inline constexpr Property<DisplayObject> WIDTH{"width",
                                               [](const DisplayObject& o) { return o.width(); },
                                               [](DisplayObject& o, double v) { o.setWidth(v); }};
inline constexpr Property<DisplayObject> HEIGHT{"height",
                                                [](const DisplayObject& o) { return o.height(); },
                                                [](DisplayObject& o, double v) { o.setHeight(v); }};

}  // namespace platform
