#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "controller/bus/FastEventBus.h"
#include "framework/injector/Inject.h"
#include "platform/tween/Tweener.h"

namespace platform {
class Display;
class Fonts;
class Texture;
}  // namespace platform

namespace client {

class AssetFiles;
class Debug;
class TextureRestore;

/// The fonts by their role, and whether they are there yet.
class FontStrategy : public platform::EventDispatcher {
public:
    static constexpr Event<> COMPLETE{"complete"};

    static constexpr const char* MAIN = "saturator_halfStroke";
    static constexpr const char* PLAIN = "default";
    static constexpr std::uint32_t STANDARD_COLOUR = 0x6B4626;

    bool isReady() const { return ready_; }
    void setReady();

private:
    bool ready_ = false;
};

/// Registers the packaged fonts, one at a time.
class LocalFontLoader {
public:
    void createFonts(std::function<void()> callback);

private:
    void load(std::size_t next, std::function<void()> callback);
    std::string read(const std::string& name);

    Inject<AssetFiles> files_;
    Inject<platform::Display> display_;
    Inject<platform::Fonts> fonts_;
    Inject<platform::Tweener> tweener_;
    Inject<TextureRestore> restore_;
    Inject<Debug> debug_;
    // Kept for the day on which the GPU loses them.
    std::vector<std::shared_ptr<platform::Texture>> letters_;
    platform::Lifetime life_;
};

}  // namespace client
