#include "client/core/collection/NewCardsModel.h"

#include <algorithm>

#include "base/ServerLoaded.h"
#include "client/core/account/User.h"
#include "client/core/collection/CardsEvent.h"
#include "client/core/collection/UserCardsModel.h"
#include "client/framework/identity/UserEvent.h"
#include "client/framework/storage/ILocalStorage.h"
#include "platform/data/Json.h"
#include "rules/play/tutorial/NuxEvent.h"
#include "rules/state/cards/GetCardInfo.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/cards/SpellModel.h"
#include "rules/state/content/CMSModel.h"

namespace quill {

INJECTABLE(NewCardsModel)

namespace {

constexpr const char* IS_KNOWN = "didInit_v2";  // whether this device knows the player's cards
constexpr const char* SEEN = "cardsSeen";
constexpr const char* NEW = "newCards";

}  // namespace

void NewCardsModel::postConstruct() {
    listen(CardsEvent::CARDS_LOADED, &NewCardsModel::begin);
    listen(NuxEvent::START_FIRST_MATCH, &NewCardsModel::begin);
    listen(CardsEvent::CARD_EARNED, &NewCardsModel::onEarned);
    listen(UserEvent::CLEAR, &NewCardsModel::forget);
    listen(UserEvent::CHANGED, &NewCardsModel::forget);
}

void NewCardsModel::begin() {
    if (!owner_.empty() || !user_->hasId()) return;
    owner_ = user_->userId();
    if (toFlag(storage_->getData(repo(), IS_KNOWN))) {
        seen_ = read(SEEN);
        new_ = read(NEW);
        return;
    }
    // What the player has had elsewhere is not new to them.
    storage_->setData(repo(), IS_KNOWN, true);
    for (const UserCard& card : cards_->getListWithoutCopy()) {
        seen_.insert(GetCardInfo::getBaseSpellName(card.name));
    }
    write(SEEN, seen_);
}

void NewCardsModel::forget() {
    owner_.clear();
    seen_.clear();
    new_.clear();
}

void NewCardsModel::onEarned(const CardEarned& earned) {
    const std::string card = GetCardInfo::getBaseSpellName(earned.cardName);
    if (owner_.empty() || seen_.contains(card) || !new_.insert(card).second) return;
    write(NEW, new_);
}

bool NewCardsModel::isNew(std::string_view card) const {
    return new_.contains(GetCardInfo::getBaseSpellName(card));
}

void NewCardsModel::inspectedCard(std::string_view name) {
    if (owner_.empty()) return;
    const std::string card = GetCardInfo::getBaseSpellName(name);
    if (seen_.insert(card).second) write(SEEN, seen_);
    if (new_.erase(card) == 0) return;
    write(NEW, new_);
    send(CardsEvent::CARDS_UPDATED);
}

std::int32_t NewCardsModel::getNewCardsForFaction(std::string_view faction) const {
    const std::string& version = cards_->version();
    if (!cms_->isVersionExist(version)) return 0;
    return static_cast<std::int32_t>(std::ranges::count_if(new_, [&](const std::string& card) {
        const Spell* spell = spells_->getSpell(card, version);
        return spell && spell->teamString == faction;
    }));
}

NewCardsModel::Names NewCardsModel::read(const char* key) const {
    Names names;
    const json::value stored = storage_->getData(repo(), key);
    if (!stored.is_object()) return names;
    for (const auto& [name, mark] : stored.get_object()) names.insert(name);
    return names;
}

void NewCardsModel::write(const char* key, const Names& names) {
    json::object marks;
    for (const std::string& name : names) marks[name] = true;
    storage_->setData(repo(), key, std::move(marks));
}

}  // namespace quill
