#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "base/Inject.h"
#include "client/ui/Presets.h"
#include "platform/text/Text.h"

namespace platform {
class Image;
class NineSlice;
class Texture;
}  // namespace platform

namespace quill {

class BitmapTextButton;
class Button;
class ImageLoader;
class Injector;
class SoundSystem;
class Switch;
class TextureAtlasLoader;
class UIMap;

/// How a text looks; sizes are design units.
struct TextStyle {
    double size = 24;
    std::uint32_t color = Letters::WHITE;
    platform::TextAlign align = platform::TextAlign::CENTER;  // which leaves no word alone
    /// Where lines are wrapped, and in which the text is aligned; 0: as wide as the text.
    double width = 0;
    /// Letters get smaller where a line would be as wide as that; 0: they never do.
    double widest = 0;
    /// Unless one is named, white letters have a brown border and all others are plain.
    const char* font = nullptr;
    double letterSpacing = 0;
};

/// How a button is labelled, and what it sounds like.
struct ButtonStyle {
    double size = 26;
    const char* sound = ClickSounds::CONFIRM;
    std::uint32_t color = Letters::WHITE;
};

/// The pictures of a switch, by their keys.
struct SwitchPictures {
    std::string off;
    std::string on;
};

using Click = std::function<void()>;

/// Makes the single parts that screens and cards are made of, in design units. Composer adds them
/// to a screen.
class Drawer {
public:
    /// Whether there is a picture of the key, and its sheet is loaded.
    bool has(std::string_view key) const;
    /// The picture of a key of the UIMap. Its sheet must be loaded.
    std::shared_ptr<platform::Image> image(std::string_view key) const;
    /// The same with borders that keep their size, so many pixels of the picture on each side.
    std::shared_ptr<platform::NineSlice> box(std::string_view key, double width, double height,
                                             double border) const;
    /// A single picture by its path below "img/"; null when it isn't loaded.
    std::shared_ptr<platform::Image> picture(const std::string& path) const;
    std::shared_ptr<platform::Text> text(std::string text, const TextStyle& style) const;
    /// The label shrinks until it fits the picture.
    std::shared_ptr<BitmapTextButton> button(std::string_view key, std::string label,
                                             const ButtonStyle& style, Click click) const;
    std::shared_ptr<Switch> toggle(const SwitchPictures& pictures, std::string label,
                                   const ButtonStyle& style, Click click) const;
    std::shared_ptr<Button> imageButton(std::string_view key, const char* sound, Click click) const;

    Injector& injector() const { return *injector_; }

private:
    std::shared_ptr<platform::Texture> texture(const struct ImageTemplate& image) const;
    const struct ImageTemplate& find(std::string_view key) const;
    void listen(Button& button, const char* sound, Click click) const;

    Inject<Injector> injector_;
    Inject<ImageLoader> imageLoader_;
    Inject<TextureAtlasLoader> textureLoader_;
    Inject<UIMap> uiMap_;
    Inject<SoundSystem> sound_;
    Inject<platform::Fonts> fonts_;
};

/// Single pictures are drawn larger than they are shown, so that they stay sharp on large screens.
inline constexpr double PICTURE_SCALE = 0.807;

}  // namespace quill
