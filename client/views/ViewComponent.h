#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "controller/view/BusDispatcher.h"
#include "controller/view/View.h"
#include "platform/text/Text.h"

namespace platform {
class Texture;
}

namespace client {

class BitmapTextButton;
class BoneAssetLoader;
class FontStrategy;
class ImageLoader;
class Injector;
class SoundSystem;
class TextureAtlasLoader;
class UIScaling;

/// The base of every screen and popup: it loads what it needs, draws itself, and then says that it
/// is loaded. Its children are placed in design points around its dock point, the middle of the
/// screen.
class ViewComponent : public View, public BusDispatcher {
public:
    ViewComponent();
    ~ViewComponent() override;
    void postConstruct();

    bool isLoaded() const override { return loaded_; }
    void disposeUnusedAssets() override;
    void dispose() override;

    /// Ends when the view is disposed of, however long somebody holds it after that.
    const platform::Lifetime& life() const { return BusDispatcher::life_; }

protected:
    /// Fills the view; everything that it needs is loaded.
    virtual void compose() = 0;
    /// To be named before the load begins, in the constructor.
    void requireSheet(std::string name) { sheets_.push_back(std::move(name)); }
    void requireImage(std::string name) { images_.push_back(std::move(name)); }
    void requireAnimation(std::string name) { animations_.push_back(std::move(name)); }

    /// A picture with its middle at the point.
    std::shared_ptr<platform::DisplayObject> addImage(const std::string& name, double x, double y);
    std::shared_ptr<platform::DisplayObject> addSprite(const std::string& key, double x, double y);
    /// Centred about the point; wrapped when a width is given.
    std::shared_ptr<platform::Text> addText(const std::string& text, double x, double y,
                                            double size, std::uint32_t color = 0xFFFFFF,
                                            double width = 0);
    std::shared_ptr<BitmapTextButton> addButton(const std::string& key, const std::string& label,
                                                double x, double y, std::function<void()> clicked);
    /// Black over the whole screen, below all that was drawn so far.
    std::shared_ptr<platform::DisplayObject> addShroud(double alpha);

    Inject<Injector> injector_;
    Inject<UIScaling> scaling_;
    Inject<SoundSystem> sound_;
    Inject<ImageLoader> imageLoader_;
    Inject<TextureAtlasLoader> atlasLoader_;
    Inject<BoneAssetLoader> boneLoader_;
    Inject<FontStrategy> fontStrategy_;
    Inject<platform::Fonts> fonts_;

private:
    std::shared_ptr<platform::DisplayObject> addPicture(
        const std::shared_ptr<platform::Texture>& texture, double x, double y);
    void load();
    void onReady();
    void dock();

    std::vector<std::string> sheets_;
    std::vector<std::string> images_;
    std::vector<std::string> animations_;
    bool loaded_ = false;
};

}  // namespace client
