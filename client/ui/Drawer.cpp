#include "client/ui/Drawer.h"

#include <stdexcept>

#include "base/Injector.h"
#include "client/core/looks/UIMap.h"
#include "client/framework/assets/FontStrategy.h"
#include "client/framework/assets/ImageLoader.h"
#include "client/framework/assets/TextureAtlasLoader.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/ui/button/Switch.h"
#include "platform/display/Image.h"
#include "platform/display/Texture.h"

namespace quill {

INJECTABLE(Drawer)

bool Drawer::has(std::string_view key) const {
    const auto* image = uiMap_->getImage(key);
    return image && textureLoader_->getTexture(image->sheet, image->assetName);
}

const ImageTemplate& Drawer::find(std::string_view key) const {
    const auto* image = uiMap_->getImage(key);
    if (!image) throw std::runtime_error("no template for key " + std::string(key));
    return *image;
}

std::shared_ptr<platform::Texture> Drawer::texture(const ImageTemplate& image) const {
    auto texture = textureLoader_->getTexture(image.sheet, image.assetName);
    if (!texture) throw std::runtime_error("no textures " + image.sheet + " " + image.assetName);
    return texture;
}

std::shared_ptr<platform::Image> Drawer::image(std::string_view key) const {
    const auto& known = find(key);
    const auto image = std::make_shared<platform::Image>(texture(known));
    image->setScaleX(known.scaleX);
    image->setScaleY(known.scaleY);
    return image;
}

std::shared_ptr<platform::NineSlice> Drawer::box(std::string_view key, double width, double height,
                                                 double border) const {
    const auto& known = find(key);
    const auto box =
        std::make_shared<platform::NineSlice>(texture(known), border, border, border, border);
    box->setScaleX(known.scaleX);
    box->setScaleY(known.scaleY);
    box->setWidth(width / known.scaleX);
    box->setHeight(height / known.scaleY);
    return box;
}

std::shared_ptr<platform::Image> Drawer::picture(const std::string& path) const {
    const auto texture = imageLoader_->get(path);
    if (!texture) return nullptr;
    const auto picture = std::make_shared<platform::Image>(texture);
    picture->setScale(PICTURE_SCALE);
    return picture;
}

std::shared_ptr<platform::Text> Drawer::text(std::string text, const TextStyle& style) const {
    const char* usual = style.color == Letters::WHITE ? FontStrategy::MAIN : FontStrategy::PLAIN;
    const auto label = std::make_shared<platform::Text>(
        *fonts_,
        platform::TextFormat{style.font ? style.font : usual, style.size, style.color, style.align,
                             style.letterSpacing},
        std::move(text));
    label->setWordWrap(style.widest == 0);
    label->setWidest(style.widest);
    if (style.width > 0) label->setWidth(style.width);
    if (style.align == platform::TextAlign::CENTER) label->setEvenLines();
    return label;
}

std::shared_ptr<BitmapTextButton> Drawer::button(std::string_view key, std::string label,
                                                 const ButtonStyle& style, Click click) const {
    const auto button = injector_->instantiate<BitmapTextButton>(
        text({}, {.size = style.size, .color = style.color}));
    button->setBackground(image(key));
    button->setText(std::move(label));
    listen(*button, style.sound, std::move(click));
    return button;
}

std::shared_ptr<Switch> Drawer::toggle(const SwitchPictures& pictures, std::string label,
                                       const ButtonStyle& style, Click click) const {
    const auto button =
        injector_->instantiate<Switch>(text({}, {.size = style.size, .color = style.color}));
    button->setPictures(pictures);
    button->setText(std::move(label));
    listen(*button, style.sound, std::move(click));
    return button;
}

std::shared_ptr<Button> Drawer::imageButton(std::string_view key, const char* sound,
                                            Click click) const {
    const auto button = injector_->instantiate<Button>();
    button->setBackground(image(key));
    button->setName(std::string(key));
    listen(*button, sound, std::move(click));
    return button;
}

void Drawer::listen(Button& button, const char* sound, Click click) const {
    if (click) button.addClickCallback(std::move(click));
    if (sound) button.addClickCallback([&sounds = *sound_, sound] { sounds.playSound(sound); });
}

}  // namespace quill
