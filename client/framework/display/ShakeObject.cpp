/*
 * Shakes an object by displacing it a little on each frame, less and less, until it is put back
 * exactly on its base. shake() records that base and hangs a Shake on the object's frame event;
 * the frame listener owns the Shake. running_ keeps just a weak pointer to it, by which a second
 * shake of the same object finds the first and takes over its base.
 */
#include "client/framework/display/ShakeObject.h"

#include <cmath>

#include "platform/data/Numbers.h"
#include "platform/data/Random.h"
#include "platform/display/DisplayObject.h"
#include "platform/tween/Clock.h"
#include "platform/tween/Ease.h"

namespace quill {

INJECTABLE(ShakeObject)

namespace {

// Halves go up, below zero too: 2.5 becomes 3 and -2.5 becomes -2.
double nearest(double value) { return std::floor(value + 0.5); }

/// One shake of one object, from frame to frame.
struct Shake {
    ShakeObject::Options options;
    std::int32_t start;
    double baseX, baseY, baseRotation;
    double previousX, previousY;
    platform::Lifetime life;

    void frame(platform::DisplayObject& object, std::int32_t now, platform::Random& random) {
        // Something else moved the object meanwhile: the shake goes with it.
        if (nearest(object.x()) != previousX) baseX += nearest(object.x()) - previousX;
        // The base moves by the same whole pixels: if y was 103 after the last frame and is 153
        // now, baseY grows by 50.
        if (nearest(object.y()) != previousY) baseY += nearest(object.y()) - previousY;
        // The clock counts milliseconds and the option seconds: 100 ms into a shake of 0.4 s gives
        // 0.25.
        const double passed = static_cast<std::uint32_t>(now - start) / (options.time * 1000);
        if (passed >= 1) {
            object.moveTo(baseX, baseY);
            object.setRotation(baseRotation);
            // Ends the frame listener, which is bound to this lifetime and owns the shake, so
            // nothing of it may be used afterwards.
            life.renew();
            return;
        }
        const double left = 1 - platform::ease(platform::Ease::CIRCULAR_OUT, passed);
        // The strength falls fast at first: halfway through, the ease is about 0.87, so an amount
        // of 15 has shrunk to about 2, which is 1 pixel to either side.
        const double amount = options.amount * left;
        if (options.horizontal) {
            object.setX(baseX + (random.uniform() - 0.5) * amount);
        } else {
            const double turn = random.uniform() * amount / 100;
            object.setRotation(object.rotation() > 0 ? turn : -turn);
        }
        previousX = nearest(object.x());
        previousY = nearest(object.y());
    }
};

}  // namespace

void ShakeObject::shake(const std::shared_ptr<platform::DisplayObject>& object, Options options) {
    if (!object) return;
    // A time or amount that isOn() turns down takes its default, 0.4 or 15.
    if (!platform::isOn(options.time)) options.time = Options().time;
    if (!platform::isOn(options.amount)) options.amount = Options().amount;
    const auto shake = std::make_shared<Shake>(Shake{options,
                                                     clock_->elapsed(),
                                                     object->x(),
                                                     object->y(),
                                                     object->rotation(),
                                                     nearest(object->x()),
                                                     nearest(object->y()),
                                                     {}});
    // A shake in the midst of another goes on from where the object belongs.
    std::erase_if(running_, [](const auto& entry) { return entry.second.expired(); });
    // For an object that isn't being shaken, the lookup adds an empty entry, which locks to null
    // and is filled below.
    if (const auto other = std::static_pointer_cast<Shake>(running_[object.get()].lock())) {
        shake->baseX = other->baseX;
        shake->baseY = other->baseY;
        shake->baseRotation = other->baseRotation;
        // The last seen position comes along too, so that a move by others since the last frame
        // still shifts the base.
        shake->previousX = other->previousX;
        shake->previousY = other->previousY;
        other->life.renew();
    }
    running_[object.get()] = shake;
    // The object's own events hold this listener, so it takes the object by reference: a shared
    // pointer would make the object keep itself alive.
    object->events().listen(
        platform::DisplayEvent::FRAME, shake->life,
        [this, shake, &target = *object] { shake->frame(target, clock_->elapsed(), *random_); });
}

}  // namespace quill
