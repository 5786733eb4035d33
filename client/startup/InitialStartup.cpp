/*
 * Leads the client from the splash to the running game, then passes on what the window reports:
 * size, keys, activation and the loss of the graphics context. The splash covers the stage until
 * the game says that a screen is displayed. The shroud does the same later, while lost textures
 * are restored. Both lie on the display's overlay and share one spinner, which moves from one to
 * the other. Callbacks are tied to life_. execute() must run once before the other handlers can
 * work, as it creates the objects they use.
 */
#include "client/startup/InitialStartup.h"

#include <algorithm>

#include "base/Debug.h"
#include "base/FastEventBus.h"
#include "client/controller/MenuEvent.h"
#include "client/controller/StateEvent.h"
#include "client/controller/ViewController.h"
#include "client/controller/WindowController.h"
#include "client/core/menus/PlayerWait.h"
#include "client/core/settings/UserSettings.h"
#include "client/core/settings/WindowMemory.h"
#include "client/framework/app/TweenController.h"
#include "client/framework/assets/TextureAtlasLoader.h"
#include "client/framework/assets/TextureRestore.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/startup/SplashView.h"
#include "client/startup/StartupGame.h"
#include "platform/app/NativeStage.h"
#include "platform/app/Runtime.h"
#include "platform/display/Display.h"
#include "platform/display/Image.h"
#include "platform/sound/SoundDevice.h"
#include "platform/tween/Clock.h"
#include "platform/tween/NextFrame.h"
#include "platform/tween/Tweener.h"

namespace quill {

namespace {

using platform::StageEvent::ACTIVATED;
using platform::StageEvent::DEACTIVATED;

// Seconds.
constexpr double MINIMUM_SPLASH = 1.5;
// Once the shroud is up it stays at least this long, so that a quick restore does not make it
// flash.
constexpr double MINIMUM_SHROUD = 1;
constexpr double BEFORE_SPLASH_FADES = 0.3;
constexpr double SPLASH_FADE = 0.12;
constexpr double SHROUD_FADE = 0.3;
constexpr double SPINNER_DELAY = 0.5;
constexpr double SPINNER_FADE = 0.1;
constexpr int ACTIVE_FRAMES = 60;  // a second
constexpr int BACKGROUND_FRAMES = 4;

}  // namespace

InitialStartup::InitialStartup(StartupMachine machine, StartupConfig config)
    : machine_(std::move(machine)), config_(std::move(config)) {
    // The screen stays on while the game is built; on a device execute() gives this up afterwards.
    machine_.runtime.setKeepAwake(true);
}

InitialStartup::~InitialStartup() {
    // The overlay holds a reference of its own, so letting go of shroud_ would not take it off the
    // display.
    if (shroud_) shroud_->removeFromParent(true);
}

// Players of a desktop build see as much of the game as their screen allows.
void InitialStartup::fitWindow() {
    constexpr double WIDTH = 1406;
    constexpr double HEIGHT = 852;
    auto& stage = machine_.stage;
    constexpr double SHARE = 0.7;  // of a large screen
    // Large screens get 0.7 of the room, but at least the design size, and both are capped by the
    // screen less a margin. At 3840x2160 room is 2.54 and fit 1.77, a window 2495 wide. At
    // 1920x1080 the share would be 0.89, so fit is 1. At 1366x768 the height decides: 668 / 852
    // gives 0.78 and a width of 1102.
    const double room = std::min(stage.screenWidth() / WIDTH, stage.screenHeight() / HEIGHT);
    const double fit = std::min({std::max(1.0, SHARE * room), (stage.screenWidth() - 10) / WIDTH,
                                 (stage.screenHeight() - 100) / HEIGHT});
    const int width = static_cast<int>(WIDTH * fit);
    const int height = static_cast<int>(HEIGHT * fit);
    if (fit < 1) stage.limitWindow(width, height);
    stage.resizeWindow(width, height);
    stage.centreWindow();
}

void InitialStartup::execute() {
    // Comes first so that the splash is laid out for the final window. A size given in the
    // configuration wins over this one.
    if (config_.pc() && !config_.hasSize) fitWindow();
    spinner_ = std::make_unique<LoadingSpinner>(machine_);
    splash_ = std::make_unique<SplashView>(machine_, config_);
    machine_.display.overlay()->addChild(splash_->display());
    // Built now but not shown. It has to exist before startup(), since from then on a new context
    // can lead to showShroud().
    shroud_ = std::make_shared<platform::Container>();
    shroudGround_ = std::make_shared<platform::Quad>(1, 1, SPLASH_GROUND);
    shroud_->setName("shroud");
    shroud_->addChild(shroudGround_);
    startup();
    // These settings live in the game, so they can be applied only after startup(), when the
    // splash is already up.
    if (config_.hasMode) game_->get<UserSettings>().keepScreenMode();
    if (config_.pc() && !config_.hasSize) game_->get<WindowMemory>().restore();
    game_->get<Debug>().Log("Startup over");
    if (config_.isDevice()) {
        machine_.runtime.setKeepAwake(false);
        machine_.stage.listen(ACTIVATED, life_, this, &InitialStartup::onActivate);
        machine_.stage.listen(DEACTIVATED, life_, this, &InitialStartup::onDeactivate);
    }
    if (config_.os != "ios") {
        machine_.stage.listen(platform::StageEvent::KEY_DOWN, life_, this, &InitialStartup::onKey);
    }
    // Taken after the game was built, so the minimum time of the splash does not include the
    // building.
    splashStart_ = machine_.clock.seconds();
    machine_.stage.listen(platform::StageEvent::RESIZED, life_, this, &InitialStartup::onResize);
    // The first layout is asked for by hand; the listener hears only of later changes.
    onResize();
}

void InitialStartup::startup() {
    // Listens before the game is built. If a context exists already, hadContext_ becomes true and
    // the next creation counts as a replacement.
    machine_.display.listen(platform::DisplayLayerEvent::CONTEXT_CREATED, life_, this,
                            &InitialStartup::onContext);
    hadContext_ = machine_.display.hasContext();
    game_ = std::make_unique<StartupGame>(machine_, config_);
    auto& bus = game_->get<FastEventBus>();
    bus.listen(StateEvent::DISPLAYED, life_, this, &InitialStartup::fadeOutSplash);
    bus.listen(MenuEvent::EXIT_APP, life_, this, &InitialStartup::exit);
    auto& restore = game_->get<TextureRestore>();
    restore.listen(TextureRestore::RESTORED, life_, this, &InitialStartup::onTexturesRestored);
    // Without its textures the game can't be shown, so a failed restore ends the application.
    restore.listen(TextureRestore::FAILED, life_, this, &InitialStartup::exit);
}

void InitialStartup::exit() { machine_.runtime.exit(); }

void InitialStartup::onResize() {
    if (splash_) {
        splash_->layOut();
        // The spinner comes late on purpose: if the splash is gone within the half second, it is
        // not seen at all.
        machine_.tweener.after(SPINNER_DELAY, life_, this, &InitialStartup::showSpinner);
    }
    // The splash adapts at once, the game and the ground of the shroud on the next frame.
    machine_.tweener.after(platform::NEXT_FRAME, life_, this, &InitialStartup::resizeGame);
}

void InitialStartup::resizeGame() {
    shroudGround_->resize(machine_.stage.width(), machine_.stage.height());
    game_->resize();
}

void InitialStartup::showSpinner() {
    machine_.tweener.cancel(this, &InitialStartup::showSpinner);
    const auto& spinner = spinner_->display();
    // Nothing to do when the splash is over or the spinner's picture could not be read.
    if (!splash_ || !spinner) return;
    machine_.tweener.stop(*spinner);
    spinner_->setWidth(config_.pc() ? 200 : 0.12 * splash_->pictureWidth());
    const double width = spinner->contentBounds().width * spinner->scaleX();
    // The pivot is the spinner's centre. With a width of 200 it sits 120 from the right edge,
    // which leaves a gap of 20, and 150 above the bottom.
    spinner->moveTo(machine_.stage.width() - 0.6 * width, machine_.stage.height() - 0.75 * width);
    // After a resize the spinner is already in place. It only moves then, and does not fade in
    // again.
    if (spinner->parent() == splash_->display().get()) {
        spinner->setAlpha(1);
        return;
    }
    splash_->display()->addChild(spinner);
    spinner->setAlpha(1);
    machine_.tweener.from(spinner, SPINNER_FADE, {{platform::ALPHA, 0}});
}

void InitialStartup::fadeOutSplash() {
    if (!splash_) return;
    machine_.tweener.cancel(this, &InitialStartup::fadeOutSplash);
    const double passed = machine_.clock.seconds() - splashStart_;
    // A screen displayed 0.9 seconds after splashStart_ is too early: the method calls itself
    // again after the remaining 0.6.
    if (passed < MINIMUM_SPLASH) {
        machine_.tweener.after(MINIMUM_SPLASH - passed, life_, this,
                               &InitialStartup::fadeOutSplash);
        return;
    }
    machine_.tweener.stop(*splash_->display());
    machine_.tweener.timer(BEFORE_SPLASH_FADES, life_, [this] {
        // A repeated DISPLAYED may have started a second timer, so the splash can be gone by now.
        if (!splash_) return;
        machine_.tweener.to(splash_->display(), SPLASH_FADE, {{platform::ALPHA, 0}},
                            {.onComplete = life_.guard([this] { removeSplash(); })});
    });
}

// The spinner outlives the splash, because the shroud uses it again. It is therefore taken out
// before the splash disposes of its display.
void InitialStartup::removeSplash() {
    machine_.tweener.cancel(this, &InitialStartup::showSpinner);
    const auto& spinner = spinner_->display();
    // The shroud may have taken it meanwhile.
    if (spinner && spinner->parent() == splash_->display().get()) {
        machine_.tweener.stop(*spinner);
        spinner->removeFromParent();
    }
    splash_.reset();
}

void InitialStartup::onActivate() {
    machine_.sound.suspend(false);
    machine_.runtime.setFrameRate(ACTIVE_FRAMES);
}

void InitialStartup::onDeactivate() {
    // In the background the frame rate drops to 4 a second; onActivate puts it back to 60.
    machine_.runtime.setFrameRate(BACKGROUND_FRAMES);
    machine_.runtime.setKeepAwake(false);
    game_->get<SoundSystem>().fadeGameSounds();
    machine_.sound.suspend(true);
}

void InitialStartup::onKey(platform::Key& key) {
    if (key.code != platform::KeyCode::BACK && key.code != platform::KeyCode::ESCAPE) return;
    // Claims both keys, also when held down, so that the system does not act on them as well.
    key.defaultPrevented = true;
    if (key.repeated) return;  // whoever holds the key wants one step
    auto& bus = game_->get<FastEventBus>();
    // Escape only leaves full screen. The steps below belong to the back key.
    if (key.code == platform::KeyCode::ESCAPE) return bus.send(MenuEvent::DISABLE_FULL_SCREEN);
    auto& wait = game_->get<PlayerWait>();
    if (wait.isWayOutShown) return wait.leave();
    const bool isLocked = game_->get<ViewController>().isLocked();
    // A wait with a way out comes first, then the top window, then the game as a whole. While the
    // screen is locked the windows are not asked, and BACK is sent straight away.
    if (isLocked || !game_->get<WindowController>().goBackFromTop()) bus.send(MenuEvent::BACK);
}

void InitialStartup::onContext() {
    // The first context is the one to begin with; a later one comes when that was lost.
    if (!std::exchange(hadContext_, true)) return;
    // game_ is still null while StartupGame is being constructed. Without loaded textures nothing
    // was lost, and no shroud is needed.
    if (game_ && game_->get<TextureAtlasLoader>().hasTextures()) showShroud();
}

void InitialStartup::showShroud() {
    const auto& spinner = spinner_->display();
    // Takes the spinner from the splash if it is there; removeSplash checks the parent for this
    // reason.
    if (spinner && spinner->parent() != shroud_.get()) {
        spinner_->setWidth(0.2 * machine_.stage.width());
        spinner->moveTo(machine_.stage.width() / 2.0, machine_.stage.height() / 2.0);
        spinner->setAlpha(1);
        shroud_->addChild(spinner);
    }
    machine_.display.overlay()->addChild(shroud_);
    // A shroud that is just fading out from an earlier loss becomes fully visible again.
    machine_.tweener.stop(*shroud_);
    shroud_->setAlpha(1);
    // Serves as start time and as a mark: onTexturesRestored compares it to notice a newer loss.
    shroudStart_ = machine_.clock.seconds();
    machine_.tweener.pauseAll();
}

void InitialStartup::onTexturesRestored() {
    if (!shroud_->parent()) return;
    machine_.tweener.stop(*shroud_);
    // If the textures are back after 0.4 seconds, the shroud waits another 0.6; after more than
    // one second it fades without waiting.
    const double rest = std::max(0.0, MINIMUM_SHROUD - (machine_.clock.seconds() - shroudStart_));
    machine_.tweener.timer(rest, life_, [this, start = shroudStart_] {
        if (start != shroudStart_) return;  // the pictures were lost again meanwhile
        machine_.tweener.to(shroud_, SHROUD_FADE, {{platform::ALPHA, 0}},
                            {.onComplete = life_.guard([this] { removeShroud(); })});
    });
}

void InitialStartup::removeShroud() {
    shroud_->removeFromParent();
    // The application may be paused, and goes on holding the tweens then.
    game_->get<TweenController>().update();
}

}  // namespace quill
