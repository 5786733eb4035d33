#include "platform/display/Touch.h"

#include "platform/display/Container.h"

namespace platform {
namespace {

bool liesOn(const Touch& touch, const DisplayObject& object) {
    const DisplayObject* target = touch.target.get();
    while (target && target != &object) target = target->parent();
    return target != nullptr;
}

}  // namespace

const Touch* TouchEvent::on(const DisplayObject& object) const {
    for (const Touch& touch : touches) {
        if (liesOn(touch, object)) return &touch;
    }
    return nullptr;
}

const Touch* TouchEvent::on(const DisplayObject& object, TouchPhase phase) const {
    for (const Touch& touch : touches) {
        if (touch.phase == phase && liesOn(touch, object)) return &touch;
    }
    return nullptr;
}

}  // namespace platform
