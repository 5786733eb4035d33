#pragma once

#include <memory>
#include <vector>

namespace platform {

/// Something that moves by itself while it is on an animation clock.
class Animated {
public:
    virtual ~Animated() = default;
    virtual void advance(double seconds) = 0;
};

/// Who is calm moves on twenty times a second, all in the same frame: in between, a screen on which
/// nothing else happens isn't drawn.
enum class Pace { SMOOTH, CALM };

/// Moves frame clips and armatures on, once a frame, by the time that has passed. A pause of the
/// tweens doesn't stop it; it stands still while the display is stopped.
class AnimationClock {
public:
    /// Once is enough; the clock doesn't keep the object alive.
    void add(const std::shared_ptr<Animated>& animated, Pace pace = Pace::SMOOTH);
    void remove(const Animated& animated);
    bool has(const Animated& animated) const;

    /// A step longer than a tenth of a second, as after a stop, counts as one.
    void advance(double seconds);

private:
    struct Entry {
        std::weak_ptr<Animated> animated;
        Pace pace;
    };

    std::vector<Entry> entries_;
    double calmTime_ = 0;  // that has passed since the calm ones have moved
};

}  // namespace platform
