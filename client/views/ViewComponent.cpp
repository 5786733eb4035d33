/*
 * Leads a view from its needs to the screen. postConstruct() calls init(), whose needs become
 * steps of gate_; when all are complete, onReady() checks fonts, page turn, downloads and lost
 * assets, and lets compose() draw. lastGate_ then waits for steps after drawing before LOADED is
 * told. A failure on the way goes through abandon(), which disposes of the view and cancels the
 * change of state. Callbacks are bound to life(), and methods that may lose the last owner hold
 * the view themselves. The rest fits the view and its screen-sized parts to the window.
 */
#include "client/views/ViewComponent.h"

#include <algorithm>
#include <stdexcept>

#include "client/controller/DataMap.h"
#include "client/controller/DialogPopupController.h"
#include "client/controller/Layers.h"
#include "client/controller/StateController.h"
#include "client/controller/StateEvent.h"
#include "client/controller/States.h"
#include "client/controller/ViewController.h"
#include "client/core/content/CMSSwitcher.h"
#include "client/framework/assets/FontStrategy.h"
#include "client/framework/assets/TextureAtlasLoader.h"
#include "client/framework/config/Config.h"
#include "client/framework/display/UIScaling.h"
#include "client/framework/localization/LocalizationEvent.h"
#include "client/framework/localization/LocalizationRepository.h"
#include "client/ui/Group.h"
#include "client/ui/ScreenPainting.h"
#include "client/ui/button/BitmapTextButton.h"
#include "client/ui/list/Scroller.h"
#include "platform/display/Display.h"
#include "platform/tween/NextFrame.h"

namespace quill {

namespace {

constexpr const char* COMMON_SHEET = "ui-everywhere";
// The first load and 49 more make the 50 attempts of the error message.
constexpr int MOST_RELOADS = 49;

// What the view waits for beside its assets.
constexpr const char* FIRST_FRAME = "initComplete";
constexpr const char* TEXTS = "localization";
constexpr const char* CONTENT = "__cms";
// Shared by all components: added once for each, and completed once for each that has loaded.
constexpr const char* COMPONENT = "comp";
constexpr const char* COMPOSED = "draw";

}  // namespace

// Bases are built in the order of the class declaration, so the container is there when Composer
// gets it.
ViewComponent::ViewComponent() : Composer(static_cast<platform::Container&>(*this)) {}
ViewComponent::~ViewComponent() = default;

void ViewComponent::postConstruct() {
    gate_.callback = [this] { onReady(); };
    lastGate_.callback = [this] { onComposed(); };
    // FIRST_FRAME keeps the gate shut until the frame after init(), however few steps init() adds
    // or however soon they are complete.
    for (const char* step : {FIRST_FRAME, TEXTS}) gate_.add(step);
    // Holds the second gate until compose() has returned, even if steps added there are complete
    // before that.
    lastGate_.add(COMPOSED);
    // Before init(): the views inside are placed after this one.
    events().listen(platform::DisplayEvent::ADDED_TO_STAGE, life(), this,
                    &ViewComponent::updateDock);
    listen(UIEvent::SCALED, &ViewComponent::updateDock);
    preloadSheet(COMMON_SHEET);
    init();
    after(platform::NEXT_FRAME, &ViewComponent::firstFrame);
}

void ViewComponent::firstFrame() {
    const auto alive = shared_from_this();  // who hears that it has loaded may drop it
    gate_.completeItem(FIRST_FRAME);
    if (localization_->textReady()) {
        gate_.completeItem(TEXTS);
        return;
    }
    // Listens before it asks, so that an answer during the request isn't missed.
    fastBus_->listen(LocalizationEvent::TEXT_READY, life(), [this] { gate_.completeItem(TEXTS); });
    localization_->requestLoad();
}

void ViewComponent::preloadSheet(const std::string& name) { load(needs_.addSheet(name)); }
void ViewComponent::preloadImage(const std::string& path) { load(needs_.addImage(path, false)); }
void ViewComponent::preloadBone(const std::string& name) { load(needs_.addBones(name)); }
void ViewComponent::preloadIfThere(const std::string& path) { load(needs_.addImage(path, true)); }

void ViewComponent::load(const ViewNeeds::Need& need) {
    // The step is there before the loader starts, which may have the asset already.
    gate_.add(need.name);
    need.loader->preload(need.name, life().guard([this, name = need.name] {
        // A frame later, so that the view isn't drawn from within the loader's callback.
        after(platform::NEXT_FRAME, [this, name] { gate_.completeItem(name); });
    }));
}

void ViewComponent::requireCms() {
    gate_.add(CONTENT);
    after(platform::NEXT_FRAME, &ViewComponent::loadContent);
}

void ViewComponent::loadContent() {
    cms_->loadLatest(life().guard([this](const std::string& version) {
        if (!version.empty()) {
            cmsVersion_ = version;
            // Before CONTENT is complete: what onContent() preloads adds its steps while the gate
            // is still held.
            onContent();
            gate_.completeItem(CONTENT);
            return;
        }
        // Fetched first, since the view and its members may be gone after abandon().
        auto& dialogs = *dialogs_;
        abandon();
        dialogs.connectionError();
    }),
                     true);
}

// The pointer is kept, not the text, so step must outlive the load, as a literal does.
std::function<void(bool)> ViewComponent::completeOrAbandon(const char* step) {
    return life().guard(
        [this, step](bool success) { success ? completeLoadStep(step) : abandon(); });
}

void ViewComponent::abandon() {
    // dispose() may drop the last owner, and states_ is still needed after it.
    const auto alive = shared_from_this();
    dispose();
    states_->cancel();
}

void ViewComponent::addLoading(const std::shared_ptr<ViewComponent>& component) {
    gate_.add(COMPONENT);
    const auto place = add(std::make_shared<platform::Container>());  // keeps it free meanwhile
    // The component is taken by reference: a shared pointer in its own listener would keep it
    // alive for ever. components_ owns it until it is shown.
    component->events().listen(LOADED, life(), [this, &view = *component, place] {
        addChildAt(view.shared_from_this(), indexOf(*place));
        removeChild(*place);
        gate_.completeItem(COMPONENT);
    });
    components_.push_back(component);
}

void ViewComponent::onReady() {
    // Each wait leads back to the top of this method, so all conditions are checked anew.
    if (auto& letters = needs_.letters(); !letters.isReady()) {
        letters.listen(FontStrategy::COMPLETE, life(), this, &ViewComponent::onReady);
        return;
    }
    // Or a window would come up half beneath the page.
    if (parent() == &viewControl_->getWindowView() &&
        viewControl_->getTransitionView().isTurningPage) {
        return restart(platform::NEXT_FRAME, &ViewComponent::onReady);
    }
    const auto alive = shared_from_this();
    if (givesWayToDownload()) return;
    // compose() may have disposed of the view without throwing.
    if (composeOrAbandon() && !disposed()) lastGate_.completeItem(COMPOSED);
}

bool ViewComponent::givesWayToDownload() {
    if (!needsDownloads_ || !needs_.lacksDownloads()) return false;
    // needs_ is used after this, which works because onReady() holds the view.
    abandon();
    send(StateEvent::SWITCH_STATE, {States::SPLASH_SCREEN});
    needs_.download();
    return true;
}

// A view that can't be drawn must not leave the player before a locked screen.
bool ViewComponent::composeOrAbandon() {
    try {
        // Inside the try, so that giving up on the assets abandons the view too.
        if (reloadsLostAssets()) return false;
        compose();
        return true;
    } catch (...) {
        abandon();
        throw;
    }
}

// Another screen may have released them since.
bool ViewComponent::reloadsLostAssets() {
    const auto lost = needs_.lost();
    if (lost.empty()) return false;
    if (++reloads_ > MOST_RELOADS) {
        throw std::runtime_error("Error: failed load of " + lost[0].name + " after 50 attempts");
    }
    // The gate has opened already. It gets its callback again before load() adds steps, and
    // onReady() then starts over.
    gate_.callback = [this] { onReady(); };
    for (const auto& need : lost) load(need);
    return true;
}

void ViewComponent::onComposed() {
    // Set first, so that listeners of LOADED find isLoaded() true. One of them may dispose of the
    // view, and loaded() is left out then.
    loaded_ = true;
    tell(LOADED);
    if (!disposed()) loaded();
}

void ViewComponent::disposeUnusedAssets() {
    // A desk has room for all of them, and the next screen is there at once.
    if (!injector_->get<Config>().pc()) needs_.releaseOtherSheets();
}

void ViewComponent::dispose() {
    if (disposed()) return;
    const auto alive = shared_from_this();
    endLoadingForThis();
    // Both gates are shut before anything is released, so that no late step draws a view that is
    // going.
    gate_.cancel();
    lastGate_.cancel();
    for (const auto& component : components_) component->dispose();
    needs_.release();
    BusDispatcher::life_.renew();
    View::dispose();
}

bool ViewComponent::isInsideView() const {
    const platform::DisplayObject* around = parent();
    while (around && !dynamic_cast<const ViewComponent*>(around)) around = around->parent();
    return around;
}

void ViewComponent::updateDock() {
    if (!isOnStage()) return;
    const auto& screen = scaling_->screen();
    const auto anchor = dockPoint(dock_, screen.width, screen.height);
    const auto place = parent()->stageToLocal({screen.x + anchor.x, screen.y + anchor.y});
    moveTo(place.x, place.y);
    // An inner view is scaled by the outer one already; at a scale of 0.5 it would shrink to 0.25.
    if (!isInsideView()) {
        setScaleX(scaling_->scaleX());
        setScaleY(scaling_->scaleY());
    }
    placeCovers();
}

// A screen of 1600 by 900 at scale 2 is 800 by 450 units. Docked in the middle, the view sees it
// from -400, -225.
platform::Rectangle ViewComponent::screen() const {
    const double width = scaling_->screen().width / scaling_->scaleX();
    const double height = scaling_->screen().height / scaling_->scaleY();
    const auto origin = dockPoint(dock_, width, height);
    return {-origin.x, -origin.y, width, height};
}

void ViewComponent::placeCovers() {
    const auto area = screen();
    for (const auto& part : covers_) cover(*part, area);
    for (const auto& [group, dock] : docked_) {
        const auto point = dockPoint(dock, area.width, area.height);
        group->moveTo(area.x + point.x, area.y + point.y);
    }
    for (const auto& [list, margin] : longLists_) {
        // Goes through the stage, as the list may lie in a group with a place of its own. With the
        // lower edge at 225, a margin of 20 and the top at -100, the height is 305.
        const auto top = stageToLocal(list->localToStage({0, 0}));
        list->resize(list->width(), area.y + area.height - margin - top.y);
    }
}

bool ViewComponent::hasOption(std::string_view name) const {
    return externalData() && externalData()->get<bool>(name);
}

void ViewComponent::sayWithDots(const std::string& words, const Say& say, std::size_t dots) {
    constexpr std::size_t MOST = 3;
    constexpr double BETWEEN = 0.5;  // seconds
    say(words + std::string(dots, '.'));
    // From the default 3 the dots go on to 0, 1, 2 and 3 again, until endDots().
    restart(BETWEEN, &ViewComponent::sayWithDots, words, say, (dots + 1) % (MOST + 1));
}

void ViewComponent::fadeIn(const Fade& fade) {
    tweener_->stop(*this, platform::ALPHA);
    // The tween ends at the alpha it finds, which a fade cut short may have left anywhere.
    setAlpha(1);
    tweener_->from(shared_from_this(), fade.seconds, {{platform::ALPHA, 0}}, {.ease = fade.ease});
}

void ViewComponent::fadeOut(const Fade& fade, std::function<void()> callback) {
    tweener_->stop(*this, platform::ALPHA);
    // Nothing to fade, so the callback runs before this returns. It must not be empty: calling an
    // empty std::function throws.
    if (alpha() == 0) return callback();
    tweener_->to(shared_from_this(), fade.seconds, {{platform::ALPHA, 0}},
                 {.ease = fade.ease, .onComplete = life().guard(std::move(callback))});
}

void ViewComponent::addCover(std::shared_ptr<platform::DisplayObject> cover) {
    covers_.push_back(add(std::move(cover)));
    placeCovers();
}

std::shared_ptr<platform::DisplayObject> ViewComponent::addShroud(const Shroud& shroud) {
    // One unit wide and high; addCover() stretches it to the screen.
    const std::shared_ptr<platform::DisplayObject> black =
        std::make_shared<platform::Quad>(1, 1, 0x000000);
    addCover(black);
    black->setAlpha(shroud.seconds > 0 ? 0 : shroud.alpha);
    if (shroud.seconds > 0) {
        tweener_->to(black, shroud.seconds, {{platform::ALPHA, shroud.alpha}});
    }
    return black;
}

void ViewComponent::addBackground(const std::string& path, Dock held) {
    const auto picture = drawer_->picture(path);
    if (!picture) return;
    const auto paint = [&display = *display_, picture, held](platform::Point, int width,
                                                             int height) {
        const auto size = picture->contentBounds();
        // The larger ratio leaves no gap: 1000 by 500 on 1200 by 800 gives 1.6 rather than 1.2, so
        // the picture is 1600 wide and 400 of it are cut off.
        const double scale = std::max(width / size.width, height / size.height);
        picture->setScale(scale);
        const auto place =
            dockPoint(held, width - scale * size.width, height - scale * size.height);
        picture->moveTo(place.x, place.y);
        return display.photograph(*picture, width, height);
    };
    // Index 0 puts it below what is there, whenever it is added.
    addChildAt(injector_->instantiate<ScreenPainting>(paint), 0);
}

std::shared_ptr<Group> ViewComponent::addDocked(Dock dock) {
    const auto group = addGroup();
    docked_.emplace_back(group, dock);
    placeCovers();
    return group;
}

std::shared_ptr<BitmapTextButton> ViewComponent::addWayBack(Click back, std::string_view key) {
    return addDocked(Dock::UPPER_LEFT)
        ->addButton(key, localeText("hud.back"), 4, 9, {.sound = ClickSounds::BACK},
                    std::move(back));
}

void ViewComponent::extendToBottom(std::shared_ptr<Scroller> list, double margin) {
    // The list must be in its place by now, since its top is measured at once.
    longLists_.emplace_back(std::move(list), margin);
    placeCovers();
}

}  // namespace quill
