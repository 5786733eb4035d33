#include "client/views/tutorial/NuxDialog.h"

#include <algorithm>
#include <cmath>
#include <utility>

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
    choosePlace();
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

/// What is gone keeps its last place.
void NuxDialog::follow() {
    frame_->setScaleX(scaling_->scaleX());
    frame_->setScaleY(scaling_->scaleY());
    if (const auto place = placeAt(side_)) frame_->moveTo(place->x, place->y);
}

std::optional<platform::Point> NuxDialog::placeAt(Dock side) const {
    const auto place = target_.place ? target_.place(side) : std::nullopt;
    if (!place) return std::nullopt;
    const platform::Rectangle& screen = scaling_->screen();
    return platform::Point{place->x + aside_.x * screen.width, place->y + aside_.y * screen.height};
}

/// How much of the box lies outside of the screen or over something that should be seen.
double NuxDialog::hiddenAt(Dock side, const std::vector<Spotlight::Sight>& sights) const {
    constexpr double IMPOSSIBLE = 100;
    const auto place = placeAt(side);
    if (!place) return IMPOSSIBLE;
    const platform::Point tip = tipAt(side);
    const double x = scaling_->scaleX(), y = scaling_->scaleY();
    const platform::Rectangle box{place->x - tip.x * x, place->y - tip.y * y, SIZE.x * x,
                                  SIZE.y * y};
    const double area = box.width * box.height;
    double hidden = 2 * (area - sharedArea(box, scaling_->screen()));
    for (const auto& sight : sights) hidden += sight.worth * sharedArea(box, sight.place);
    return hidden / area;
}

void NuxDialog::choosePlace() {
    // The nearest first: another place must be better by a little.
    constexpr double LITTLE = 0.03;
    constexpr platform::Point ASIDE[] = {{0, -0.12}, {0, 0.12},     {0, -0.25},   {-0.18, 0},
                                         {0.18, 0},  {-0.2, -0.25}, {0.2, -0.25}, {-0.3, -0.25},
                                         {0.2, 0.2}, {-0.2, 0.2}};
    side_ = target_.quill;
    aside_ = {};
    if (!target_.isFree) return;
    const auto sights = light_->sights();
    double least = hiddenAt(side_, sights) - LITTLE;
    const auto consider = [&](Dock side, platform::Point aside) {
        const platform::Point before = std::exchange(aside_, aside);
        const double hidden = hiddenAt(side, sights);
        if (hidden >= least) return void(aside_ = before);
        side_ = side;
        least = hidden - LITTLE;
    };
    if (side_ == Dock::CENTER) {
        for (const platform::Point& aside : ASIDE) consider(side_, aside);
    } else {
        for (const Dock side : SIDES) consider(side, {});
    }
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
