#pragma once

#include <memory>

#include "client/startup/StartupConfig.h"
#include "platform/display/Container.h"

namespace platform {
class Image;
class Quad;
}  // namespace platform

namespace quill {

/// Behind whatever is shown before there are pictures.
inline constexpr std::uint32_t SPLASH_GROUND = 0xFFF1F1;

/// The spinner that says that something loads.
class LoadingSpinner {
public:
    explicit LoadingSpinner(const StartupMachine& machine);

    /// Null without its picture.
    const std::shared_ptr<platform::DisplayObject>& display() const { return display_; }
    /// Its height follows. It turns about its middle.
    void setWidth(double width);

private:
    std::shared_ptr<platform::DisplayObject> display_;
    platform::Lifetime life_;
};

/// The picture that players see first, drawn above everything until there is a screen.
class SplashView {
public:
    SplashView(const StartupMachine& machine, const StartupConfig& config);
    ~SplashView();

    const std::shared_ptr<platform::Container>& display() const { return display_; }
    /// Fits the picture to the window.
    void layOut();
    double pictureWidth() const;

private:
    void fitPicture();

    const StartupMachine& machine_;
    bool fillsWidth_;
    std::shared_ptr<platform::Container> display_;
    std::shared_ptr<platform::Quad> ground_;
    std::shared_ptr<platform::Image> picture_;
};

/// Reads a packaged picture for the splash, which comes before all loaders. Null when there is
/// none.
std::shared_ptr<platform::Image> readSplashPicture(const StartupMachine& machine,
                                                   const std::string& path);

}  // namespace quill
