#include "client/views/store/DrawStoreItem.h"

#include "base/FastEventBus.h"
#include "client/core/content/LocalizedCMSText.h"
#include "client/core/currencies/UserStoreTrackingModel.h"
#include "client/core/servers/ServerClock.h"
#include "client/core/store/StoreModel.h"
#include "client/core/store/StoreSystemEvent.h"
#include "client/views/store/DailyDealSprite.h"
#include "client/views/store/StoreItemSprite.h"

namespace quill {

INJECTABLE(DrawStoreItem)

namespace {

constexpr const char* ANY_PICTURE = "store/booster_gold.png";

std::string pictureOf(const StoreItem& item) { return "store/" + item.img + ".png"; }

}  // namespace

std::vector<std::string> DrawStoreItem::pictures(const std::string& version) const {
    std::vector<std::string> paths = {ANY_PICTURE};
    for (const StoreItem* item : items_->allLoadable(version)) {
        if (!item->img.empty()) paths.push_back(pictureOf(*item));
    }
    return paths;
}

ListItems<const StoreItem*> DrawStoreItem::items(const std::string& version) const {
    using Item = const StoreItem*;
    return {.key = [this](const Item& item) { return keyOf(*item); },
            .draw = [=, this](const Item& item) { return build(*item, version); },
            .update =
                [=, this](platform::DisplayObject& tile, const Item& item) {
                    auto* sprite = dynamic_cast<StoreItemSprite*>(&tile);
                    if (sprite) update(*item, *sprite, version);
                }};
}

/// Another deal in the same place is another tile.
std::string DrawStoreItem::keyOf(const StoreItem& item) const {
    if (item.name == StoreType::TIMED_DEAL) return item.name + tracking_->getCurrentTimedDeal();
    const auto deal = item.name == StoreType::DAILY_DEAL ? deals_->getPrimaryDeal() : nullptr;
    return deal ? item.name + deal->day + deal->card : item.name;
}

std::shared_ptr<platform::DisplayObject> DrawStoreItem::build(const StoreItem& item,
                                                              const std::string& version) const {
    const auto deal = item.name == StoreType::DAILY_DEAL ? deals_->getPrimaryDeal() : nullptr;
    if (deal) return drawer_->injector().instantiate<DailyDealSprite>(deal, version);
    const auto tile = drawer_->injector().instantiate<StoreItemSprite>();
    update(item, *tile, version);
    return tile;
}

void DrawStoreItem::update(const StoreItem& item, StoreItemSprite& tile,
                           const std::string& version) const {
    if (item.type == StoreType::TIMED_DEAL) {
        const StoreItem* deal = items_->get(tracking_->getCurrentTimedDeal(), version);
        if (deal) update(*deal, tile, version);
        return;
    }
    if (tile.storeItemName != item.name) {
        const auto picture = drawer_->picture(pictureOf(item));
        tile.setPicture(picture ? picture : drawer_->picture(ANY_PICTURE));
        if (item.type == StoreType::CASTLE) tile.setCastle(item.value);
    }
    tile.storeItemName = item.name;
    write(item, tile, version);
    tile.setPrice(prices_->getPrice(item), item.hard_price != 0);
    tile.setQuantity(item.showQuantityFlag ? item.count : 0);
    showTime(item, tile);
    tracking_->isOnePerDayRestriction(item) ? tile.showAsDisabled() : tile.showAsEnabled();
}

void DrawStoreItem::write(const StoreItem& item, StoreItemSprite& tile,
                          const std::string& version) const {
    const auto text = [&](const std::string& key, std::int32_t count = 0) {
        return texts_->getAndParse(key, version, {std::to_string(count)});
    };
    const bool isCampaigns = item.type == StoreType::CAMPAIGNS;
    const std::int32_t left =
        item.count - (isCampaigns ? tracking_->getCampaignCount(item.value) : 0);
    const std::string title = text("store.title." + item.name, item.count);
    StoreItemSprite::Words words{.title = title,
                                 .second = text("store.subTitle." + item.name),
                                 .words = text("store.desc." + item.name, left)};
    if (item.displayGroup == "deck") {
        words.title = text("store.title2." + item.name);
        words.second = title;
    }
    if (item.displayGroup == "special" || item.displayGroup == "newDeck") words.margin = 60;
    if (item.type == StoreType::CASTLE) {
        if (title.empty()) words.title = text("_castle." + item.value);
        if (words.words.empty()) words.words = text("store.desc.any_castle");
    }
    if (!item.ribbonText.empty()) words.ribbon = text(item.ribbonText);
    tile.write(words);
}

void DrawStoreItem::showTime(const StoreItem& item, StoreItemSprite& tile) const {
    // A boost that runs out takes nothing off the shelf.
    if (item.type == StoreType::BOOST && item.expireTime == 0) {
        return tile.setTime(tracking_->boostTimeRemaining());
    }
    double left = 0;
    if (item.isTimedDeal) {
        left = tracking_->getCurrentTimedDealTimeRemaining();
    } else if (item.expireTime != 0) {
        left = tracking_->getItemExpireTime(item.name);
    } else if (!item.startDate.empty() && !item.endDate.empty()) {
        left = item.getEndsTime() - clock_->now();
    }
    tile.setTime(left,
                 [this, name = item.name] { bus_->send(StoreTrackingEvent::ITEM_EXPIRED, name); });
}

}  // namespace quill
