#include "client/core/cards/CardImageRepository.h"

#include "client/framework/assets/ImageLoader.h"
#include "client/framework/assets/TextureAtlasLoader.h"
#include "platform/display/Display.h"
#include "rules/state/cards/GetCardInfo.h"

namespace quill {

INJECTABLE(CardImageRepository)

namespace {

const std::vector<std::string> SHEETS = {"cards-01", "cards-02", "cards-03", "cards-04",
                                         "cards-05", "cards-06", "cards-07"};
constexpr const char* NO_PICTURE = "tutorial_filler";

}  // namespace

void CardImageRepository::postConstruct() {
    for (const std::string& sheet : SHEETS) sheets_->preloadPermanent(sheet);
}

void CardImageRepository::preload(std::string_view card, std::string_view version,
                                  Callback callback) {
    loadTexture(cards_->getImageFromName(card, version), std::move(callback));
}

void CardImageRepository::loadTexture(const std::string& name, Callback callback) {
    if (found_.contains(name) || name == NO_PICTURE) {
        if (callback) callback();
        return;
    }
    if (sheetsRead_) return search(name, callback);
    sheets_->preloadAll(SHEETS, life_.guard([this, name, callback = std::move(callback)] {
        sheetsRead_ = true;
        search(name, callback);
    }));
}

void CardImageRepository::search(const std::string& name, const Callback& callback) {
    for (const std::string& sheet : SHEETS) {
        if (!sheets_->has(sheet)) continue;  // it could not be read
        const auto texture = sheets_->getTexture(sheet, name);
        if (!texture) continue;
        found_[name] = texture;
        if (callback) callback();
        return;
    }
    loadFile(name, callback);
}

void CardImageRepository::loadFile(const std::string& name, const Callback& callback) {
    const std::string path = "cards/" + name + ".jpg";
    files_->preloadPermanent(path, life_.guard([this, name, path, callback] {
        if (const auto texture = files_->get(path)) found_[name] = texture;
        if (callback) callback();
    }));
}

std::shared_ptr<platform::Texture> CardImageRepository::findTexture(const std::string& name) {
    const auto found = found_.find(name);
    return found == found_.end() ? white() : found->second;
}

std::shared_ptr<platform::Texture> CardImageRepository::white() {
    if (white_) return white_;
    constexpr int SIDE = 4;
    const platform::Bitmap bitmap{SIDE, SIDE, platform::Bytes(SIDE * SIDE * 4, 0xFF)};
    const auto texture = display_->makeTexture(bitmap);
    if (!texture) return nullptr;
    white_ = *texture;
    white_->onRestore([&texture = *white_, bitmap] { texture.upload(bitmap); });
    return white_;
}

}  // namespace quill
