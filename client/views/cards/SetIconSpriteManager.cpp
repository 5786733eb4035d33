#include "client/views/cards/SetIconSpriteManager.h"

#include "client/core/cards/CardModel.h"
#include "client/core/looks/UIMap.h"
#include "client/framework/assets/ImageLoader.h"
#include "client/framework/assets/TextureAtlasLoader.h"
#include "rules/state/cards/Spell.h"

namespace quill {

INJECTABLE(SetIconSpriteManager)

void SetIconSpriteManager::find(const Spell& card, std::string_view version, const Found& found) {
    const Card* entry = cards_->get(card.name, version);
    if (!entry || (entry->set.empty() && card.category == "starter")) return found(nullptr);
    const std::string name = (entry->set.empty() ? "badge" : entry->set) + "_" + card.category;
    if (const ImageTemplate* image = uiMap_->getImage("cardSet_" + name)) {
        return found(sheets_->getTexture(image->sheet, image->assetName));
    }
    const std::string path = "set_icons/" + name + ".png";
    if (missing_.contains(path)) return found(nullptr);
    files_->preloadPermanent(path, life_.guard([this, path, found] {
        if (!files_->has(path)) missing_.insert(path);
        found(files_->get(path));
    }));
}

}  // namespace quill
