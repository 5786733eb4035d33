#include "client/views/tutorial/NuxDialog.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "base/Injector.h"
#include "client/framework/assets/TextureAtlasLoader.h"
#include "client/framework/display/UIScaling.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/views/hand/CardsHudView.h"
#include "client/views/match/HudUpperCorners.h"
#include "client/views/screens/MaudsBox.h"
#include "client/views/sides/FindHud.h"
#include "platform/app/NativeStage.h"
#include "platform/display/Scale.h"
#include "platform/tween/Tweener.h"

namespace quill {

INJECTABLE(NuxDialog)

namespace {

// Design units.
constexpr platform::Point SEEN{390, 186};  // of it; the rest is shadow
constexpr platform::Rectangle COVER{18, 22, 370, 162};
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
    constexpr int FIRST = 100;  // before the cards hear of it
    stage_->listen(platform::StageEvent::POINTER_DOWN, life(), this, &NuxDialog::onPress, FIRST);
}

void NuxDialog::onPress(platform::Pointer& pointer) {
    // It closes before anything is touched, and then lies in nobody's way.
    if (isKept({pointer.x, pointer.y})) pointer.defaultPrevented = true;
}

bool NuxDialog::isKept(platform::Point stage) const {
    return keepsClicks_ && page_ && frame_->visible() && place().contains(stage);
}

platform::DisplayObject* NuxDialog::hitTest(platform::Point point) {
    return isKept(localToStage(point)) ? this : nullptr;
}

void NuxDialog::say(const std::string& text, std::string_view temper, const NuxTarget& target) {
    text_ = text;
    target_ = target;
    light_->show(target.lit);
    light_->setAlpha(0);
    tweener_->to(light_, DARKENING, {{platform::ALPHA, 1}});
    choosePlace();
    box_ = frame_->addGroup();
    if (side_ != Dock::CENTER) {
        const auto quill = box_->addImage("nux-arrow", 0, 0);
        quill->setPivot(quill->contentBounds().width / 2, 0);
        const platform::Point way = wayTo(side_);
        quill->setRotation(std::atan2(way.x, -way.y));
    }
    const bool hasTempers = sheets_->has("ui-tutorial");
    page_ =
        box_->addPart<MaudsBox>(0, 0, text, temper.empty() || !hasTempers ? "nux-frame" : temper);
    follow();
}

/// Of the menu, or of whoever reads or plays a card while it speaks of one: that is shown below the
/// box, and may be meant for a tile there.
bool NuxDialog::isInTheWay() const {
    const auto menu = findHud<HudUpperLeftV2>(*views_);
    const auto hand = findHud<CardsHudView>(*views_);
    const auto isCard = [&](const auto& part) { return hand->contains(part.get()); };
    return (menu && menu->isMenuOpen()) ||
           (hand && hand->isTouched() && std::ranges::any_of(target_.lit.parts, isCard));
}

/// What is gone keeps its last place.
void NuxDialog::follow() {
    const bool isHidden = isInTheWay();
    light_->setVisible(!target_.leavesLight && !isHidden);
    frame_->setVisible(!isHidden);
    const double x = scaling_->scaleX(), y = scaling_->scaleY();
    frame_->setScaleX(x);
    frame_->setScaleY(y);
    const auto tip = tipOn(side_);
    if (!tip || !page_) return;
    const platform::Rectangle box = boxAt(*tip, side_, aside_);
    const platform::Point middle{box.x + box.width / 2, box.y + box.height / 2};
    const platform::Point fixed = side_ == Dock::CENTER ? middle : *tip;
    frame_->moveTo(fixed.x, fixed.y);
    page_->moveTo((box.x - fixed.x) / x, (box.y - fixed.y) / y);
}

platform::Rectangle NuxDialog::place() const {
    const platform::Rectangle all = page_->boundsIn(nullptr);
    const platform::Point size = MaudsBox::SIZE;
    return {all.x, all.y, all.width * SEEN.x / size.x, all.height * SEEN.y / size.y};
}

std::optional<platform::Point> NuxDialog::tipOn(Dock side) const {
    return target_.place ? target_.place(side) : std::nullopt;
}

platform::Rectangle NuxDialog::boxAt(platform::Point tip, Dock side, platform::Point aside) const {
    const double x = scaling_->scaleX(), y = scaling_->scaleY();
    const platform::Point quill = tipAt(side);
    const platform::Rectangle& screen = scaling_->screen();
    const auto inside = [](double place, double length, double begin, double room) {
        return std::clamp(place, begin, std::max(begin, begin + room - length));
    };
    return {inside(tip.x + (aside.x - quill.x) * x, SEEN.x * x, screen.x, screen.width),
            inside(tip.y + (aside.y - quill.y) * y, SEEN.y * y, screen.y, screen.height),
            SEEN.x * x, SEEN.y * y};
}

/// How much the box hides of what should be seen, and of its own quill: 1 is one thing as a whole.
double NuxDialog::hiddenAt(Dock side, platform::Point aside,
                           const std::vector<Spotlight::Sight>& sights) const {
    constexpr double IMPOSSIBLE = 100;
    constexpr double SPARE = 0.5;  // of the quill: half of it still points
    const auto tip = tipOn(side);
    if (!tip) return IMPOSSIBLE;
    const platform::Rectangle box = boxAt(*tip, side, aside);
    double hidden = 0;
    for (const auto& [place, worth] : sights) {
        hidden += worth * sharedArea(box, place) / (place.width * place.height);
    }
    if (side == Dock::CENTER) return hidden;
    const platform::Point quill = tipAt(side);
    const double pushed = std::hypot((box.x - tip->x) / scaling_->scaleX() + quill.x - aside.x,
                                     (box.y - tip->y) / scaling_->scaleY() + quill.y - aside.y);
    return hidden + std::max(0.0, pushed / QUILL - SPARE);
}

void NuxDialog::choosePlace() {
    // The nearest first: another place must be better by a little.
    constexpr double LITTLE = 0.01;
    // How far the quill may be from the middle of its edge; without one the box goes anywhere.
    constexpr double ALONG[] = {0, -60, 60, -120, 120};
    constexpr double ACROSS[] = {0, -110, 110, -220, 220, -330, 330};
    constexpr double UP[] = {0, -70, 70, 105, -105, 130, -150};
    side_ = target_.quill;
    aside_ = {};
    if (!target_.isFree) return;
    const auto sights = light_->sights();
    double least = hiddenAt(side_, aside_, sights) - LITTLE;
    const auto consider = [&](Dock side, platform::Point aside) {
        const double hidden = hiddenAt(side, aside, sights);
        if (hidden >= least) return;
        side_ = side;
        aside_ = aside;
        least = hidden - LITTLE;
    };
    if (side_ == Dock::CENTER) {
        for (const double up : UP) {
            for (const double across : ACROSS) consider(side_, {across, up});
        }
        return;
    }
    for (const double along : ALONG) {
        for (const Dock side : SIDES) {
            const platform::Point way = wayTo(side);
            if (way.x == 0) consider(side, {along, 0});
            if (way.y == 0) consider(side, {0, along / 2});
            if (way.x != 0 && way.y != 0 && along == 0) consider(side, {});
        }
    }
}

void NuxDialog::close() {
    sound_->playSound(SoundKey::NUX_CONTINUE);
    views_->removeFromMainView(shared_from_this(), true);
}

void NuxDialog::pulse(bool isRepeated) {
    constexpr double LARGE = 1.1;
    if (disposed() || !box_) return;
    tweener_->stop(*box_);
    box_->setScale(1);
    tweener_->to(box_, LEG, {{platform::SCALE, LARGE}},
                 {.ease = platform::Ease::SINE_OUT, .legs = 4});
    if (!isRepeated) return;
    tweener_->after(4 * LEG + REST, life(), [this] { pulse(true); });
}

}  // namespace quill
