/*
 * Looks into the client's display: it lists the objects, finds one by its name or text, and works
 * out where a finger could touch it. Searches and touches try the overlay before the stage,
 * because it lies on top. findTouchable() joins the parts: it finds the object, cuts its bounds
 * down to what can be seen, and checks that a touch in the middle of that really reaches it.
 */
#include "apps/drive/commands/Tree.h"

#include <cxxabi.h>
#include <fmt/format.h>

#include <cmath>
#include <cstdlib>
#include <typeinfo>

#include "platform/display/Container.h"
#include "platform/display/Display.h"
#include "platform/display/Touch.h"
#include "platform/text/Text.h"

namespace apps {
namespace {

using namespace platform;

std::string className(const DisplayObject& object) {
    int status = 0;
    // The demangled name is allocated with malloc(), hence std::free; it is null on failure, and
    // then the raw name serves.
    const std::unique_ptr<char, decltype(&std::free)> whole(
        abi::__cxa_demangle(typeid(object).name(), nullptr, nullptr, &status), std::free);
    std::string name = whole ? whole.get() : typeid(object).name();
    // Template arguments are left out of the search for the last colon: "a::List<b::Card>" becomes
    // "List<b::Card>", not "Card>".
    const auto colon = name.substr(0, name.find('<')).rfind(':');
    return colon == name.npos ? name : name.substr(colon + 1);
}

std::string describe(const DisplayObject& object) {
    return object.name().empty() ? className(object) : className(object) + " " + object.name();
}

// This looks at the object alone. list() and find() come down from the root and stop at the first
// hidden object, which covers those around it.
bool isInSight(const DisplayObject& object) { return object.visible() && object.alpha() > 0; }

void list(const DisplayObject& object, int depth, std::string& text) {
    const Rectangle place = object.boundsIn(nullptr);
    text +=
        fmt::format("{:{}}{} {} {} {}x{}", "", 2 * depth, describe(object), std::lround(place.x),
                    std::lround(place.y), std::lround(place.width), std::lround(place.height));
    if (const auto* shown = dynamic_cast<const Text*>(&object)) {
        text += fmt::format(" \"{}\"", shown->text());
    }
    text += isInSight(object) ? "\n" : " (hidden)\n";
    const auto* container = dynamic_cast<const Container*>(&object);
    if (!container || !isInSight(object)) return;
    for (const auto& child : container->children()) list(*child, depth + 1, text);
}

// Children come before their parent and the last child first, as later ones lie on top. For a
// button named "Play" around a text "Play" this returns the text; belongsTo() then accepts a touch
// of the button.
std::shared_ptr<DisplayObject> find(const std::shared_ptr<DisplayObject>& object,
                                    std::string_view label) {
    if (!isInSight(*object)) return nullptr;
    if (const auto* container = dynamic_cast<const Container*>(object.get())) {
        const auto& children = container->children();
        for (auto child = children.rbegin(); child != children.rend(); ++child) {
            if (auto found = find(*child, label)) return found;
        }
    }
    const auto* shown = dynamic_cast<const Text*>(object.get());
    return object->name() == label || (shown && shown->text() == label) ? object : nullptr;
}

/// What of the object lies on the stage and inside of all lists that it belongs to.
Rectangle seenPart(const Display& display, const DisplayObject& object) {
    const Rectangle stage{0, 0, double(display.width()), double(display.height())};
    Rectangle seen = intersect(object.boundsIn(nullptr), stage);
    // Begins with the object itself, whose own clip counts too. Each clip is in the coordinates of
    // its object and must be brought to the stage before it can be intersected.
    for (const DisplayObject* around = &object; around; around = around->parent()) {
        if (around->clip()) seen = intersect(seen, boundsOf(around->toStage(), *around->clip()));
    }
    return seen;
}

// Null when neither layer is hit.
DisplayObject* hitBy(const Display& display, Point finger) {
    DisplayObject* hit = display.overlay()->hitTest(finger);
    return hit ? hit : display.stage()->hitTest(finger);
}

/// Whether a touch of `hit` is one of the object: of itself, or of the button that it is part of.
bool belongsTo(const DisplayObject* hit, const DisplayObject& object) {
    // Climbs to the nearest object that listens for touches, or to the root if none does; the hit
    // must lie in that one or be it. So the background of a button counts as a touch of its text,
    // but a window lying over both doesn't.
    const DisplayObject* listening = &object;
    while (listening->parent() && !listening->hasListener(TOUCH)) listening = listening->parent();
    while (hit && hit != listening) hit = hit->parent();
    return hit;
}

}  // namespace

std::string listTree(const Display& display) {
    std::string text;
    list(*display.stage(), 0, text);
    list(*display.overlay(), 0, text);
    return text;
}

std::shared_ptr<DisplayObject> findLabelled(const Display& display, std::string_view label) {
    auto found = find(display.overlay(), label);
    return found ? found : find(display.stage(), label);
}

// An object 100 wide at x = 750 on a stage 800 wide is seen from 750 to 800, so its middle is 775.
// Only the topmost match is tried: if that is covered, the error names what covers it, even if
// another match could be touched.
Result<Point> findTouchable(const Display& display, std::string_view label) {
    const auto object = findLabelled(display, label);
    if (!object) return Error{fmt::format("nothing in sight shows or is named \"{}\"", label)};
    const Rectangle seen = seenPart(display, *object);
    if (seen.isEmpty()) return Error{fmt::format("\"{}\" lies outside of the screen", label)};
    const Point middle{seen.x + seen.width / 2, seen.y + seen.height / 2};
    if (!belongsTo(hitBy(display, middle), *object)) {
        return Error{fmt::format("\"{}\" can't be touched through {}", label,
                                 describeTouched(display, middle))};
    }
    return middle;
}

std::string describeTouched(const Display& display, Point place) {
    const DisplayObject* hit = hitBy(display, place);
    if (!hit) return "nothing";
    std::string text = describe(*hit);
    for (auto* parent = hit->parent(); parent; parent = parent->parent()) {
        text += " in " + describe(*parent);
    }
    return text;
}

}  // namespace apps
