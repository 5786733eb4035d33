/*
 * Spreads a list of asset names over the loaders for sheets, skeletons, sounds, images and card
 * pictures, and joins their answers into a single callback. Release goes through the first three
 * of these loaders only. Both directions drop empty names first, so callers may pass table fields
 * on unchecked.
 */
#include "client/core/loading/LoadFromAssetList.h"

#include <memory>

#include "base/MultiLoadCallback.h"
#include "client/core/cards/CardImageRepository.h"
#include "client/core/loading/AssetList.h"
#include "client/framework/assets/BoneAssetLoader.h"
#include "client/framework/assets/ImageLoader.h"
#include "client/framework/assets/SoundLoader.h"
#include "client/framework/assets/TextureAtlasLoader.h"
#include "rules/state/match/MatchContent.h"

namespace quill {

INJECTABLE(LoadFromAssetList)

namespace {

/// Rows of tables often leave a name empty.
std::vector<std::string> namesOf(const AssetList::Names& names) {
    std::vector<std::string> real(names.begin(), names.end());
    std::erase(real, "");
    return real;
}

}  // namespace

void LoadFromAssetList::execute(const AssetList& list, std::function<void()> done) {
    constexpr const char* PART = "part";
    // The callbacks hold this jointly, since answers may come after the method has returned.
    const auto join = std::make_shared<MultiLoadCallback>(std::move(done));
    const auto complete = [join] { join->completeItem(PART); };
    const std::pair<AssetQueue*, const AssetList::Names*> parts[] = {
        {sheets_.get(), &list.sheets},
        {skeletons_.get(), &list.skeletons},
        {sounds_.get(), &list.sounds},
        {images_.get(), &list.images}};
    const auto cards = namesOf(list.cards);
    // Counting must be finished before the first loader runs, or an immediate answer could end the
    // join early. With no cards there are four parts, with two cards six.
    for (std::size_t i = 0; i < std::size(parts) + cards.size(); ++i) join->add(PART);
    for (const auto& [loader, names] : parts) loader->preloadAll(namesOf(*names), complete);
    for (const std::string& card : cards) cards_->preload(card, content_->version(), complete);
}

void LoadFromAssetList::disposeOthers(const AssetList& list) {
    sheets_->disposeOthers(namesOf(list.sheets));
    skeletons_->disposeOthers(namesOf(list.skeletons));
    sounds_->disposeOthers(namesOf(list.sounds));
}

}  // namespace quill
