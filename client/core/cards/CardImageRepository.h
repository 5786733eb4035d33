#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "base/Inject.h"
#include "platform/events/Lifetime.h"

namespace platform {
class Display;
class Texture;
}  // namespace platform

namespace quill {

class GetCardInfo;
class ImageLoader;
class TextureAtlasLoader;

/// The pictures of cards, by the names that GetCardInfo gives them. They lie on a few sheets that
/// are read once, and some in files of their own.
class CardImageRepository {
public:
    using Callback = std::function<void()>;

    void postConstruct();

    /// Loads the picture that a card will show.
    void preload(std::string_view card, std::string_view version, Callback callback = {});
    /// Calls back, perhaps at once, when the picture is there or can't be had.
    void loadTexture(const std::string& name, Callback callback = {});
    /// White for a picture that isn't there.
    std::shared_ptr<platform::Texture> findTexture(const std::string& name);

private:
    void search(const std::string& name, const Callback& callback);
    void loadFile(const std::string& name, const Callback& callback);
    std::shared_ptr<platform::Texture> white();

    Inject<platform::Display> display_;
    Inject<GetCardInfo> cards_;
    Inject<ImageLoader> files_;
    Inject<TextureAtlasLoader> sheets_;
    platform::Lifetime life_;
    std::map<std::string, std::shared_ptr<platform::Texture>> found_;
    std::shared_ptr<platform::Texture> white_;
    bool sheetsRead_ = false;
};

}  // namespace quill
