#include "client/core/collection/UserCardsModel.h"

#include <algorithm>
#include <utility>

#include "client/core/cards/CardModel.h"
#include "client/core/collection/CardsEvent.h"
#include "client/core/collection/DeckCopyLimitStrategy.h"
#include "client/core/collection/SortCards.h"
#include "client/core/content/CMSSwitcher.h"
#include "client/framework/identity/UserEvent.h"
#include "economy/Card.h"
#include "platform/data/Json.h"
#include "rules/state/content/CMSModel.h"

namespace quill {

INJECTABLE(UserCardsModel)
INJECTABLE(UserCardsLoader)

void UserCardsModel::postConstruct() {
    listen(CMSVersionEvent::LOADED, &UserCardsModel::onVersionLoaded);
    listen(UserEvent::CHANGED, &UserCardsModel::forget);
}

void UserCardsModel::forget() {
    cards_.clear();
    index_.clear();
}

void UserCardsModel::loadCards(const json::value& cards, const std::string& version) {
    version_ = version;
    forget();
    if (cards.is_array()) {
        for (const json::value& card : cards.get_array()) {
            const std::string name = toPlainText(platform::member(card, "name"));
            if (name.empty() || !index_.emplace(name, cards_.size()).second) continue;
            cards_.push_back({name, toWhole(platform::member(card, "quantity"))});
        }
    }
    sort();
    send(CardsEvent::CARDS_LOADED);
}

void UserCardsModel::updateCards(const wire::CardUpdates& update, const std::string& version) {
    for (const std::string& name : update.cards) ++find(name).quantity;
    for (const auto& [name, quantity] : update.updates) find(name).quantity = quantity;
    change(version);
}

void UserCardsModel::setQuantity(const std::string& card, std::int32_t quantity,
                                 const std::string& version) {
    find(card).quantity = quantity;
    change(version);
}

void UserCardsModel::tradeInCapStacks() {
    for (UserCard& card : cards_) {
        card.quantity = std::min(card.quantity, limits_->getForCrafting());
    }
    send(CardsEvent::CARDS_UPDATED);
}

std::int32_t UserCardsModel::getQuantity(std::string_view card) const {
    const auto found = index_.find(card);
    return found == index_.end() ? 0 : cards_[found->second].quantity;
}

std::vector<UserCard> UserCardsModel::all() const {
    std::vector<UserCard> owned;
    std::ranges::copy_if(cards_, std::back_inserter(owned),
                         [](const UserCard& card) { return card.quantity != 0; });
    return owned;
}

bool UserCardsModel::hasLegacyCards() {
    if (!cms_->isVersionExist(version_)) return false;
    return std::ranges::any_of(cards_, [this](const UserCard& card) {
        const Card* row = card.quantity > 0 ? rows_->get(card.name, version_) : nullptr;
        return row && row->set == "legacy";
    });
}

UserCard& UserCardsModel::find(const std::string& name) {
    const auto [found, isNew] = index_.emplace(name, cards_.size());
    if (isNew) {
        cards_.push_back({name});
        earned_.push_back(name);
    }
    return cards_[found->second];
}

void UserCardsModel::change(const std::string& version) {
    version_ = version;
    sort();
    for (const std::string& name : std::exchange(earned_, {})) {
        send(CardsEvent::CARD_EARNED, {version, name});
    }
    send(CardsEvent::CARDS_UPDATED);
}

// The cards may be here before the content that tells their costs and titles.
void UserCardsModel::onVersionLoaded(const CMSVersion& loaded) {
    if (loaded.version == version_) sort();
}

void UserCardsModel::sort() {
    if (!cms_->isVersionExist(version_)) return;
    order_->sortDeck(cards_, version_, &UserCard::name);
    for (std::size_t i = 0; i < cards_.size(); ++i) index_[cards_[i].name] = i;
}

void UserCardsLoader::postConstruct() {
    BelongingsLoader::postConstruct();
    listen(CardsEvent::CARDS_UPDATED, &UserCardsLoader::outdate);
}

void UserCardsLoader::reload() {
    content_->loadLatestOrFail(life_.guard([this](const std::string& version) {
        version_ = version;
        BelongingsLoader::reload();
    }));
}

void UserCardsLoader::take(const json::value& reply) {
    const std::string asked = std::exchange(version_, {});
    cards_->loadCards(platform::member(reply, "cards"), asked.empty() ? cards_->version() : asked);
}

}  // namespace quill
