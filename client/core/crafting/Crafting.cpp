#include "client/core/crafting/Crafting.h"

#include <algorithm>

#include "client/controller/DialogPopupController.h"
#include "client/controller/View.h"
#include "client/controller/WindowController.h"
#include "client/core/achievements/AchievementProgress.h"
#include "client/core/analytics/AnalyticsController.h"
#include "client/core/collection/AskForChange.h"
#include "client/core/collection/NewCardsModel.h"
#include "client/core/collection/UserCardsModel.h"
#include "client/core/crafting/CraftingEvent.h"
#include "client/core/crafting/CraftingRules.h"
#include "client/core/currencies/ShowNotEnoughCP.h"
#include "client/core/currencies/UserCurrencyModel.h"
#include "client/core/decks/UserDecksModel.h"
#include "client/core/servers/ServerConfigData.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "wire/messages/Cards.h"

namespace quill {

INJECTABLE(Crafting)

namespace {

constexpr const char* KIND = "crafting";  // of things that cost points

}  // namespace

void Crafting::postConstruct() {
    prices_->add(
        KIND,
        [this](const std::string& card, const std::string& version) {
            return rules_->getCraftPrice(card, version);
        },
        [this](const std::string& card, const std::string& version) {
            return rules_->getTitle(card, version);
        });
}

void Crafting::craft(const std::string& card, const std::string& version) {
    if (!rules_->isCollected(card, version)) return;
    if (const auto refusal = rules_->whyNotCraft(card, version)) {
        dialogs_->basicWithTitle(refusal->title, refusal->text);
        return;
    }
    const std::int32_t price = rules_->getCraftPrice(card, version);
    const std::int32_t balance = config_->useShards ? shards_->amount() : points_->amount();
    if (balance < price) return onCannotPay({card, version}, price);
    const auto data = std::make_shared<DataMap>();
    data->set("cardTitle", rules_->getTitle(card, version)).set("price", price);
    windows_->showWindow(Windows::CRAFT_CONFIRM, data)
        ->events()
        .listen(WindowResult::CONFIRMED, life_, [=, this] {
            start(askToCraft({card, version}, price, false));
        });
}

void Crafting::onCannotPay(const Subject& subject, std::int32_t price) {
    if (config_->useShards) {
        dialogs_->basic(localeText("collection.notEnoughCraftPoints"));
        return;
    }
    shortage_->execute(KIND, subject.card, 1, subject.version,
                       [=, this](std::int32_t) { start(askToCraft(subject, price, true)); });
}

void Crafting::disenchant(const std::string& card, const std::string& version) {
    if (!rules_->isCollected(card, version)) return;
    if (const auto refusal = rules_->whyNotDisenchant(card, version)) {
        dialogs_->basicWithTitle(refusal->title, refusal->text);
        return;
    }
    const std::int32_t price = rules_->getSellPrice(card, version);
    const auto data = std::make_shared<DataMap>();
    data->set("cardTitle", rules_->getTitle(card, version))
        .set("price", price)
        .set("decks", decksThatNeedAll(card));
    windows_->showWindow(Windows::DISENCHANT_CONFIRM, data)
        ->events()
        .listen(WindowResult::CONFIRMED, life_, [=, this] {
            start(askToDisenchant({card, version}, price));
        });
}

std::string Crafting::decksThatNeedAll(const std::string& card) const {
    std::string names;
    for (const auto& deck : decks_->all()) {
        if (std::ranges::count(deck->getCardList(), card) < cards_->getQuantity(card)) continue;
        names += (names.empty() ? "" : ", ") + deck->label;
    }
    return names;
}

void Crafting::start(Chain<> request) {
    if (!beginLoadingForThis()) return dialogs_->connectionError();
    run(std::move(request), [this] { endLoadingForThis(); });
}

Chain<> Crafting::askToCraft(Subject subject, std::int32_t price, bool useSilverExchange) {
    const auto answer =
        co_await server_->ask(wire::CraftCard{subject.card, price, useSilverExchange});
    if (!answer) co_return;
    cards_->setQuantity(subject.card, std::int32_t(answer->quantity), subject.version);
    achievements_->craftedCard(1);
    achievements_->cardAcquired(subject.card, subject.version);
    sound_->playSound(SoundKey::BUY_ITEM);
    const auto data = std::make_shared<DataMap>();
    data->set("cardTitle", rules_->getTitle(subject.card, subject.version));
    windows_->showWindow(Windows::CRAFT_RESULTS, data);
    // The player knows what they have just written.
    newCards_->inspectedCard(subject.card);
    analytics_->trackCrafting(subject.card, price);
}

Chain<> Crafting::askToDisenchant(Subject subject, std::int32_t price) {
    const auto answer = co_await server_->ask(wire::DisenchantCard{subject.card, price});
    if (!answer) co_return;
    const auto left = std::int32_t(answer->quantity);
    cards_->setQuantity(subject.card, left, subject.version);
    decks_->constrainQuantity(subject.card, left);
    achievements_->disenchantedCard(1);
    send(left > 0 ? CraftingEvent::UPDATE_BUTTONS : CraftingEvent::DISENCHANTED_LAST_CARD);
    sound_->playSound(SoundKey::BUY_ITEM);
    const auto data = std::make_shared<DataMap>();
    data->set("total", answer->total).set("isCP", answer->isCP);
    windows_->showWindow(Windows::DISENCHANT_RESULTS, data);
    analytics_->trackDisenchant(subject.card, price);
}

}  // namespace quill
