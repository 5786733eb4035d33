#include "client/core/start/LegacyAchievementCheck.h"

#include <algorithm>

#include "base/ServerLoaded.h"
#include "client/core/account/User.h"
#include "client/core/achievements/AchievementEvents.h"
#include "client/core/collection/UserCardsModel.h"
#include "client/core/content/CMSSwitcher.h"
#include "client/core/factions/UserFactionsModel.h"
#include "client/core/store/StoreDataLoader.h"
#include "client/core/store/StoreSystemEvent.h"
#include "client/framework/config/Config.h"
#include "client/framework/identity/UserEvent.h"
#include "client/framework/storage/ILocalStorage.h"
#include "rules/state/cards/GetCardInfo.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/cards/SpellModel.h"

namespace quill {

INJECTABLE(LegacyAchievementCheck)

void LegacyAchievementCheck::postConstruct() {
    listen(UserEvent::CHANGED, &LegacyAchievementCheck::forget);
}

void LegacyAchievementCheck::forget() { isProcessed_ = false; }

std::string LegacyAchievementCheck::key() {
    return (config_->steam ? "legacyAchieveSteam" : "legacyAchieve2") + user_->userId();
}

void LegacyAchievementCheck::execute() {
    if (config_->isPCStandalone() || isProcessed_) return;
    isProcessed_ = toFlag(storage_->getData(key(), key()));
    if (isProcessed_) return;
    content_->loadLatestOrFail(life_.guard([this](const std::string& version) {
        version_ = version;
        unlisten(StoreSystemEvent::CMS_READY, &LegacyAchievementCheck::onContent);
        listen(StoreSystemEvent::CMS_READY, &LegacyAchievementCheck::onContent);
        store_->load();
    }),
                               true);
}

void LegacyAchievementCheck::onContent() {
    unlisten(StoreSystemEvent::CMS_READY, &LegacyAchievementCheck::onContent);
    double legends = 0;
    bool hasShiny = false;
    for (const UserCard& card : owned_->all()) {
        if (card.quantity <= 0) continue;
        const Spell* spell = cards_->getSpell(card.name, version_);
        if (spell && spell->category == "legendary") ++legends;
        hasShiny = hasShiny || card.name.starts_with(GetCardInfo::SHINY);
    }
    const std::pair<const char*, double> achieved[] = {
        {"acquire_legendary_card", legends > 0 ? 100 : 0},
        {"acquire_5_legendary", 20 * std::min(legends, 5.0)},
        {"acquire_10_legendary", 10 * std::min(legends, 10.0)},
        {"unlock_factions", std::min(100.0, 20.0 * double(factions_->count()))},
        {"collect_foil", hasShiny ? 100 : 0}};
    for (const auto& [id, percent] : achieved) {
        send(AchievementEvents::UPDATE_STATUS,
             AchievementStepsCountMap::createUpdateData(id, percent));
    }
    isProcessed_ = true;
    storage_->setData(key(), key(), true);
}

}  // namespace quill
