#include "client/framework/assets/TextureRestore.h"

#include "client/framework/assets/AssetFiles.h"
#include "platform/display/Texture.h"

namespace quill {

INJECTABLE(TextureRestore)

namespace {

constexpr int MOST_ATTEMPTS = 10;
constexpr double BETWEEN_ATTEMPTS = 0.1;  // seconds

}  // namespace

void TextureRestore::add(const std::shared_ptr<platform::Texture>& texture,
                         const std::string& path) {
    texture->onRestore(life_.guard([this, lost = std::weak_ptr<platform::Texture>(texture), path] {
        ++lost_;
        // A timer, because the tweens stand still until all pictures are back.
        tweener_->timer(0, life_, [this, lost, path] { restore(lost, path, 0); });
    }));
}

void TextureRestore::restore(const std::weak_ptr<platform::Texture>& lost, const std::string& path,
                             int attempts) {
    const auto texture = lost.lock();
    if (!texture || texture->disposed()) return oneDone();
    const auto file = files_->read(path);
    const auto bitmap = file ? platform::decodePicture(*file) : file.error();
    if (bitmap) {
        texture->upload(*bitmap);
        return oneDone();
    }
    if (attempts + 1 == MOST_ATTEMPTS) return send(FAILED);
    tweener_->timer(BETWEEN_ATTEMPTS, life_,
                    [this, lost, path, attempts] { restore(lost, path, attempts + 1); });
}

void TextureRestore::oneDone() {
    if (--lost_ == 0) send(RESTORED);
}

}  // namespace quill
