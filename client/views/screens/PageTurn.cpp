#include <utility>

#include "client/controller/BusDispatcher.h"
#include "client/controller/Layers.h"
#include "client/controller/StateController.h"
#include "client/controller/StateEvent.h"
#include "client/controller/States.h"
#include "client/controller/ViewController.h"
#include "client/framework/display/UIScaling.h"
#include "platform/display/Display.h"
#include "platform/display/Image.h"
#include "platform/tween/NextFrame.h"

namespace quill {

/// Turns the last screen over like a page. The next one lies below it, whole and alive, and takes
/// each tap from the first moment on.
class PageTurn : public BusDispatcher {
public:
    void postConstruct();

private:
    void onLeaving();
    bool isPageOfBook() const;
    std::shared_ptr<platform::Container> photograph() const;
    void turn();
    void remove();

    Inject<StateController> states_;
    Inject<UIScaling> scaling_;
    Inject<ViewController> views_;
    Inject<platform::Display> display_;
    std::shared_ptr<platform::Container> page_;  // null when none is being turned
};

INJECTABLE(PageTurn)

namespace {

constexpr double SECONDS = 0.2;

// What runs ahead of the page, from its rim on: plain colours, which cost next to nothing.
constexpr struct {
    double width;  // design units
    std::uint32_t color;
    double alpha;
} RIM[] = {{7, 0xF6E3B6, 1}, {3, 0x3A2015, 1}, {16, 0x000000, 0.28}, {20, 0x000000, 0.12}};

}  // namespace

void PageTurn::postConstruct() {
    listen(StateEvent::LEAVING, &PageTurn::onLeaving);
    listen(UIEvent::SCALED, &PageTurn::remove);
}

/// A match follows another one on the same page, and full screen only loads it anew.
bool PageTurn::isPageOfBook() const {
    return !states_->prevState().empty() && states_->prevState() != states_->state();
}

void PageTurn::onLeaving() {
    remove();
    if (!isPageOfBook()) return;
    page_ = photograph();
    if (!page_) return;
    views_->addToTransitionView(page_);
    views_->getTransitionView().isTurningPage = true;
    // The first frame of a screen may take long, and would swallow the movement.
    restart(platform::NEXT_FRAME, &PageTurn::turn);
}

/// Null when the GPU has no room for it: then the next screen is simply there.
std::shared_ptr<platform::Container> PageTurn::photograph() const {
    const auto& screen = scaling_->screen();
    auto& main = views_->getMainView();
    main.moveTo(-screen.x, -screen.y);
    const auto picture = display_->photograph(main, int(screen.width), int(screen.height));
    main.moveTo(0, 0);
    if (!picture) return nullptr;
    const auto page = std::make_shared<platform::Container>();
    const auto sheet = std::make_shared<platform::Image>(*picture);
    sheet->setOpaque(true);
    sheet->setTouchable(false);
    page->addChild(sheet);
    page->moveTo(screen.x, screen.y);
    return page;
}

/// Towards the left, or back to the start screen towards the right.
void PageTurn::turn() {
    const bool isBack =
        states_->state() == States::START_SCREEN && states_->prevState() != States::SPLASH_SCREEN;
    const double width = scaling_->screen().width;
    const auto sheet = page_->children()[0];
    if (isBack) {
        sheet->setPivotX(width);
        sheet->setX(width);
    }
    const auto rim = std::make_shared<platform::Container>();
    double x = 0;
    for (const auto& strip : RIM) {
        const double wide = strip.width * scaling_->scaleX();
        const auto quad =
            std::make_shared<platform::Quad>(wide, scaling_->screen().height, strip.color);
        quad->setAlpha(strip.alpha);
        quad->setTouchable(false);
        quad->setX(x);
        rim->addChild(quad);
        x += wide;
    }
    rim->setScaleX(isBack ? -1 : 1);
    rim->setX(isBack ? 0 : width);
    page_->addChild(rim);
    constexpr auto EASE = platform::Ease::SINE_IN;
    tweener_->to(sheet, SECONDS, {{platform::SCALE_X, 0}}, {.ease = EASE});
    tweener_->to(rim, SECONDS, {{platform::X, isBack ? width : 0}},
                 {.ease = EASE, .onComplete = life_.guard([this] { remove(); })});
}

void PageTurn::remove() {
    cancel(&PageTurn::turn);
    views_->getTransitionView().isTurningPage = false;
    if (const auto page = std::exchange(page_, nullptr)) page->removeFromParent(true);
}

}  // namespace quill
