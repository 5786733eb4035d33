#include "views/ViewComponent.h"

#include <stdexcept>

#include "framework/assets/BoneAssetLoader.h"
#include "framework/assets/FontStrategy.h"
#include "framework/assets/ImageLoader.h"
#include "framework/assets/TextureAtlasLoader.h"
#include "framework/display/UIScaling.h"
#include "framework/injector/Injector.h"
#include "framework/sound/SoundSystem.h"
#include "framework/util/MultiLoadCallback.h"
#include "platform/display/Image.h"
#include "platform/display/Texture.h"
#include "ui/button/BitmapTextButton.h"

namespace client {

namespace {

constexpr const char* SHEET = "ui-everywhere";
// Pictures are drawn larger than they are shown, so that they stay sharp on large screens.
constexpr double PICTURE_SCALE = 0.807;

}  // namespace

ViewComponent::ViewComponent() : sheets_{SHEET} {}
ViewComponent::~ViewComponent() = default;

void ViewComponent::postConstruct() {
    dock();
    listen(UIEvent::SCALED, &ViewComponent::dock);
    after(0.0001, &ViewComponent::load);
}

void ViewComponent::dock() {
    const auto& screen = scaling_->screen();
    moveTo(screen.x + screen.width / 2, screen.y + screen.height / 2);
    setScaleX(scaling_->scaleX());
    setScaleY(scaling_->scaleY());
}

void ViewComponent::load() {
    if (!fontStrategy_->isReady()) {
        fontStrategy_->listen(FontStrategy::COMPLETE, life(), this, &ViewComponent::load);
        return;
    }
    const auto alive = shared_from_this();  // who hears that it has loaded may drop it
    const auto join = std::make_shared<MultiLoadCallback>(life().guard([this] { onReady(); }));
    const struct {
        const char* kind;
        AssetQueue& loader;
        const std::vector<std::string>& names;
    } needs[] = {{"sheets", *atlasLoader_, sheets_},
                 {"images", *imageLoader_, images_},
                 {"animations", *boneLoader_, animations_}};
    for (const auto& need : needs) join->add(need.kind);
    for (const auto& need : needs) {
        need.loader.preloadAll(need.names, [join, kind = need.kind] { join->completeItem(kind); });
    }
}

void ViewComponent::onReady() {
    compose();
    if (disposed()) return;
    loaded_ = true;
    tell(LOADED);
}

void ViewComponent::disposeUnusedAssets() { atlasLoader_->disposeOthers(sheets_); }

void ViewComponent::dispose() {
    if (disposed()) return;
    endLoadingForThis();
    BusDispatcher::life_.renew();
    View::dispose();
}

std::shared_ptr<platform::DisplayObject> ViewComponent::addImage(const std::string& name, double x,
                                                                 double y) {
    return addPicture(imageLoader_->get(name), x, y);
}

std::shared_ptr<platform::DisplayObject> ViewComponent::addSprite(const std::string& key, double x,
                                                                  double y) {
    return addPicture(atlasLoader_->getTexture(SHEET, key), x, y);
}

std::shared_ptr<platform::DisplayObject> ViewComponent::addPicture(
    const std::shared_ptr<platform::Texture>& texture, double x, double y) {
    if (!texture) return nullptr;
    const auto image = std::make_shared<platform::Image>(texture);
    image->setPivot(texture->width() / 2, texture->height() / 2);
    image->setScale(PICTURE_SCALE);
    image->moveTo(x, y);
    addChild(image);
    return image;
}

std::shared_ptr<platform::Text> ViewComponent::addText(const std::string& text, double x, double y,
                                                       double size, std::uint32_t color,
                                                       double width) {
    const auto label = std::make_shared<platform::Text>(
        *fonts_, platform::TextFormat{FontStrategy::MAIN, size, color, platform::TextAlign::CENTER},
        text);
    if (width > 0) {
        label->setWordWrap(true);
        label->setWidth(width);
    }
    label->setPivot(label->width() / 2, label->height() / 2);
    label->moveTo(x, y);
    label->setTouchable(false);
    addChild(label);
    return label;
}

std::shared_ptr<BitmapTextButton> ViewComponent::addButton(const std::string& key,
                                                           const std::string& label, double x,
                                                           double y,
                                                           std::function<void()> clicked) {
    const auto picture = atlasLoader_->getTexture(SHEET, key);
    if (!picture) throw std::runtime_error("there is no picture " + key);
    const auto button =
        injector_->instantiate<BitmapTextButton>(picture, label, std::move(clicked));
    button->moveTo(x, y);
    button->setScale(PICTURE_SCALE);
    addChild(button);
    return button;
}

std::shared_ptr<platform::DisplayObject> ViewComponent::addShroud(double alpha) {
    // Far larger than any screen, so that it needn't follow the window.
    constexpr double SIDE = 8000;
    const auto shroud = std::make_shared<platform::Quad>(SIDE, SIDE, 0x000000);
    shroud->setPivot(SIDE / 2, SIDE / 2);
    shroud->setAlpha(alpha);
    addChildAt(shroud, 0);
    return shroud;
}

}  // namespace client
