#include "client/views/tutorial/NuxDialog.h"

#include <algorithm>
#include <cmath>

#include "base/Injector.h"
#include "client/framework/assets/TextureAtlasLoader.h"
#include "client/framework/display/UIScaling.h"
#include "platform/tween/Tweener.h"

namespace quill {

INJECTABLE(NuxDialog)

namespace {

// Design units.
constexpr platform::Point SIZE{396, 200};
constexpr platform::Rectangle COVER{18, 22, 370, 162};
constexpr platform::Point LETTERS{183, SIZE.y / 2};
constexpr double LETTERS_WIDTH = 189;
constexpr double LETTERS_SIZE = 25;
constexpr double QUILL = 82;         // what one sees of it
constexpr double QUILL_ASLANT = 50;  // the same at a corner, to the side and down

// Seconds.
constexpr double DARKENING = 0.2;
constexpr double LEG = 0.35;
constexpr double REST = 6;

constexpr Dock SIDES[] = {Dock::CENTER_LEFT,  Dock::CENTER_RIGHT, Dock::BOTTOM_CENTER,
                          Dock::UPPER_CENTER, Dock::BOTTOM_LEFT,  Dock::BOTTOM_RIGHT,
                          Dock::UPPER_LEFT,   Dock::UPPER_RIGHT};

/// Where the tip of the quill is, seen from the box.
platform::Point tipAt(Dock side) {
    const platform::Point way = wayTo(side), edge = dockPoint(side, COVER.width, COVER.height);
    const double reach = way.x != 0 && way.y != 0 ? QUILL_ASLANT : QUILL;
    return {COVER.x + edge.x + way.x * reach, COVER.y + edge.y + way.y * reach};
}

double sharedArea(const platform::Rectangle& a, const platform::Rectangle& b) {
    const double width = std::min(a.x + a.width, b.x + b.width) - std::max(a.x, b.x);
    const double height = std::min(a.y + a.height, b.y + b.height) - std::max(a.y, b.y);
    return std::max(width, 0.0) * std::max(height, 0.0);
}

}  // namespace

void NuxDialog::postConstruct() {
    light_ = add(drawer_->injector().instantiate<Spotlight>());
    frame_ = addGroup();
    events().listen(platform::DisplayEvent::FRAME, life(), this, &NuxDialog::follow);
}

void NuxDialog::say(const std::string& text, std::string_view temper, const NuxTarget& target) {
    text_ = text;
    target_ = target;
    light_->setVisible(!target.isDarkAlready);
    light_->show(target.lit);
    light_->setAlpha(0);
    tweener_->to(light_, DARKENING, {{platform::ALPHA, 1}});
    side_ = chooseSide();
    follow();
    const platform::Point tip = tipAt(side_);
    box_ = frame_->addGroup();
    box_->setPivot(tip.x, tip.y);
    if (side_ != Dock::CENTER) {
        const auto quill = box_->addImage("nux-arrow", tip.x, tip.y);
        quill->setPivot(quill->contentBounds().width / 2, 0);
        const platform::Point way = wayTo(side_);
        quill->setRotation(std::atan2(way.x, -way.y));
    }
    const bool hasTempers = sheets_->has("ui-tutorial");
    box_->addImage(temper.empty() || !hasTempers ? "nux-frame" : temper);
    const auto letters =
        box_->addText(text, LETTERS.x, LETTERS.y, {.size = LETTERS_SIZE, .width = LETTERS_WIDTH});
    letters->setY(LETTERS.y - letters->measure().height / 2);
}

void NuxDialog::follow() {
    frame_->setScaleX(scaling_->scaleX());
    frame_->setScaleY(scaling_->scaleY());
    const platform::Point place = placeAt(side_);
    frame_->moveTo(place.x, place.y);
}

/// What is gone keeps its last place.
platform::Point NuxDialog::placeAt(Dock side) const {
    const auto place = target_.place ? target_.place(side) : std::nullopt;
    return place.value_or(platform::Point{frame_->x(), frame_->y()});
}

/// Which part of the box lies outside of the screen or over something that is lit.
double NuxDialog::hiddenAt(Dock side, const std::vector<platform::Rectangle>& places) const {
    const platform::Point tip = tipAt(side), place = placeAt(side);
    const double x = scaling_->scaleX(), y = scaling_->scaleY();
    const platform::Rectangle box{place.x - tip.x * x, place.y - tip.y * y, SIZE.x * x, SIZE.y * y};
    double hidden = box.width * box.height - sharedArea(box, scaling_->screen());
    for (const platform::Rectangle& lit : places) hidden += sharedArea(box, lit);
    return hidden / (box.width * box.height);
}

Dock NuxDialog::chooseSide() const {
    constexpr double LITTLE = 0.03;
    if (!target_.isFree) return target_.quill;
    const auto places = light_->places();
    Dock best = target_.quill;
    double least = hiddenAt(best, places) - LITTLE;
    for (const Dock side : SIDES) {
        const double hidden = hiddenAt(side, places);
        if (hidden >= least) continue;
        best = side;
        least = hidden;
    }
    return best;
}

void NuxDialog::pulse(bool isRepeated) {
    constexpr double LARGE = 1.1;
    if (disposed() || !box_) return;
    tweener_->stop(*box_);
    box_->setScale(1);
    tweener_->to(box_, LEG, {{platform::SCALE_X, LARGE}, {platform::SCALE_Y, LARGE}},
                 {.ease = platform::Ease::SINE_OUT, .legs = 4});
    if (!isRepeated) return;
    tweener_->after(4 * LEG + REST, life(), [this] { pulse(true); });
}

}  // namespace quill
