#pragma once

#include <cstdint>
#include <memory>

#include "client/startup/StartupConfig.h"
#include "platform/events/Lifetime.h"

namespace platform {
class Container;
class Quad;
struct Key;
}  // namespace platform

namespace quill {

class LoadingSpinner;
class SplashView;
class StartupGame;

/// The first object of a client and the last: it shows the splash, builds the game, and from then
/// on stands between the window and the game. What it draws lies above everything else.
class InitialStartup {
public:
    /// The design in points.
    static constexpr double NATIVE_WIDTH = 1136;
    static constexpr double NATIVE_HEIGHT = 640;

    InitialStartup(StartupMachine machine, StartupConfig config);
    ~InitialStartup();

    void execute();

    /// Null before execute().
    StartupGame* game() const { return game_.get(); }

private:
    void startup();
    void fitWindow();
    void onResize();
    void resizeGame();

    void showSpinner();
    void fadeOutSplash();
    void removeSplash();

    void onActivate();
    void onDeactivate();
    void onKey(platform::Key& key);

    void onContext();
    void showShroud();
    void onTexturesRestored();
    void removeShroud();
    void exit();

    StartupMachine machine_;
    StartupConfig config_;
    std::unique_ptr<LoadingSpinner> spinner_;
    std::unique_ptr<SplashView> splash_;
    std::shared_ptr<platform::Container> shroud_;
    std::shared_ptr<platform::Quad> shroudGround_;
    double splashStart_ = 0;
    double shroudStart_ = 0;
    bool hadContext_ = false;
    platform::Lifetime life_;
    std::unique_ptr<StartupGame> game_;
};

}  // namespace quill
