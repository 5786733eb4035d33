#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/display/AnimationClock.h"
#include "platform/events/EventDispatcher.h"

namespace platform {

class Container;
class Filter;
class DisplayObject;
class Joint;
struct SkeletonData;

/// One bone of an armature. What hangs on it can be replaced, also while it moves.
class Bone {
public:
    const std::string& name() const { return name_; }
    /// None when nothing hangs on the bone.
    const std::shared_ptr<DisplayObject>& display() const { return display_; }
    /// Takes the place of what hung there; the old object is left to the caller.
    void setDisplay(std::shared_ptr<DisplayObject> display);

private:
    friend class Armature;

    std::string name_;
    std::shared_ptr<Joint> joint_;
    std::shared_ptr<DisplayObject> display_;
};

/// A figure of pictures on bones that moves by clips. It moves only while it is on an animation
/// clock.
class Armature : public Animated, public EventDispatcher {
public:
    /// A clip has ended; an endless one tells it after every pass.
    static constexpr Event<> COMPLETE{"complete"};

    explicit Armature(std::shared_ptr<const SkeletonData> data);
    ~Armature() override;

    /// An ordinary display object; its origin is where the figure stands.
    const std::shared_ptr<Container>& display() const { return display_; }
    /// Null when there is no bone of that name.
    Bone* bone(std::string_view name);

    /// Starts the clip from its beginning, at once; the default clip without a name. False when
    /// there is no such clip.
    bool play(std::string_view clip = {});
    void stop();
    bool has(std::string_view clip) const;
    /// False also after the last pass of a clip that ends.
    bool isPlaying() const;
    /// The clip that was started last, also when it has ended; empty before the first one.
    const std::string& clip() const;
    /// So many seconds a clip takes to pass into the next; at first it doesn't.
    void setBlending(double seconds);
    /// Surrounds the figure with a line of this colour, as far as its skeleton has regions called
    /// "NAME.edge"; none takes the line away. A smaller `width` is a part of what they have.
    void setEdge(std::optional<std::uint32_t> rgb, double width = 1);

    /// Changes how the figure looks, but not its line.
    void setFilter(std::shared_ptr<Filter> filter);

    void advance(double seconds) override;
    void dispose();

private:
    struct State;

    void placeAll();
    void place(std::size_t bone);

    std::shared_ptr<Container> display_;
    std::unique_ptr<State> state_;
};

}  // namespace platform
