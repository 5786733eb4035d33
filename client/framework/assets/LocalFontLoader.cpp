#include "client/framework/assets/LocalFontLoader.h"

#include "base/Debug.h"
#include "client/framework/assets/AssetFiles.h"
#include "client/framework/assets/TextureFiles.h"
#include "platform/text/Font.h"
#include "platform/tween/NextFrame.h"
#include "platform/tween/Tweener.h"

namespace quill {

INJECTABLE(LocalFontLoader)

namespace {

constexpr const char* FONTS[] = {
    "default",
    "default-italic",
    "saturator_halfStroke",
    "saturator-brown-numbers-large",
    "saturator-darkBrown-numbers",
    "saturator-brown-numbers-large-thick",
};

std::string pictureOf(const std::string& font) { return "fonts/" + font + ".png"; }

}  // namespace

void LocalFontLoader::createFonts(std::function<void()> callback) { load(0, std::move(callback)); }

void LocalFontLoader::load(std::size_t next, std::function<void()> callback) {
    if (next == std::size(FONTS)) return callback();
    tweener_->after(platform::NEXT_FRAME, life_, [this, next, callback = std::move(callback)] {
        if (!textures_->prepare(pictureOf(FONTS[next]))) return load(next, callback);
        const std::string failure = read(FONTS[next]);
        if (!failure.empty()) debug_->Log(std::string("font ") + FONTS[next] + ": " + failure);
        load(next + 1, callback);
    });
}

std::string LocalFontLoader::read(const std::string& name) {
    const auto texture = textures_->load(pictureOf(name), {.mipmaps = true});
    if (!texture) return texture.error().text;
    const auto description = files_->read("fonts/" + name + ".xml");
    if (!description) return description.error().text;
    const auto font = platform::BitmapFont::read(*description, *texture);
    if (!font) return font.error().text;
    letters_.push_back(*texture);
    fonts_->add(name, *font);
    return {};
}

}  // namespace quill
