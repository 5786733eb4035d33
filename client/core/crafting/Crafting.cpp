#include "client/core/crafting/Crafting.h"

#include <algorithm>

#include "client/controller/DialogPopupController.h"
#include "client/controller/View.h"
#include "client/controller/WindowController.h"
#include "client/core/analytics/AnalyticsController.h"
#include "client/core/collection/DeckCopyLimitStrategy.h"
#include "client/core/collection/NewCardsModel.h"
#include "client/core/collection/UserCardsModel.h"
#include "client/core/currencies/ShowNotEnoughCP.h"
#include "client/core/decks/AskForChange.h"
#include "client/core/decks/UserDecksModel.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "rules/state/cards/SpellModel.h"
#include "wire/messages/Cards.h"

namespace quill {

INJECTABLE(Crafting)

void Crafting::craft(const std::string& card, const std::string& version) {
    const auto deal = rules_->toCraft(card, version);
    if (!deal || isRefused(*deal)) return;
    const CraftedCard subject{card, version, deal->price};
    const auto payWithSilver = [=, this](std::int32_t) {
        start(askToCraft(subject, deal->title, true));
    };
    if (!shortage_->canPay(deal->price, rules_->currency(),
                           {CraftingPrices::KIND, card, 1, version, payWithSilver})) {
        return;
    }
    const auto data = DataMap::with("cardTitle", deal->title, "price", deal->price);
    windows_->showWindow(Windows::CRAFT_CONFIRM, data)
        ->events()
        .listen(WindowResult::CONFIRMED, life_,
                [=, this] { start(askToCraft(subject, deal->title, false)); });
}

void Crafting::disenchant(const std::string& card, const std::string& version) {
    const auto deal = rules_->toDisenchant(card, version);
    if (!deal || isRefused(*deal)) return;
    const auto data = DataMap::with("cardTitle", deal->title, "price", deal->price, "decks",
                                    decksThatNeedAll(card));
    windows_->showWindow(Windows::DISENCHANT_CONFIRM, data)
        ->events()
        .listen(WindowResult::CONFIRMED, life_, [=, this, price = deal->price] {
            start(askToDisenchant({card, version, price}));
        });
}

bool Crafting::isRefused(const CraftingRules::Deal& deal) {
    if (!deal.isOpen()) dialogs_->basicWithTitle(deal.refusalTitle, deal.refusal);
    return !deal.isOpen();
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
    if (!runAlone(std::move(request))) dialogs_->connectionError();
}

Chain<> Crafting::askToCraft(CraftedCard card, std::string title, bool useSilverExchange) {
    const auto answer =
        co_await server_->ask(wire::CraftCard{card.name, card.price, useSilverExchange});
    if (!answer) co_return;
    cards_->setQuantity(card.name, std::int32_t(answer->quantity), card.version);
    newCards_->inspectedCard(card.name);
    send(CraftingEvent::CRAFTED, card);
    analytics_->trackCrafting(card.name, card.price);
    sound_->playSound(SoundKey::BUY_ITEM);
    windows_->showWindow(Windows::CRAFT_RESULTS, DataMap::with("cardTitle", title));
}

Chain<> Crafting::askToDisenchant(CraftedCard card) {
    const auto answer = co_await server_->ask(wire::DisenchantCard{card.name, card.price});
    if (!answer) co_return;
    const auto left = std::int32_t(answer->quantity);
    cards_->setQuantity(card.name, left, card.version);
    decks_->constrainQuantity(card.name, left);
    send(CraftingEvent::DISENCHANTED, card);
    analytics_->trackDisenchant(card.name, card.price);
    send(left > 0 ? CraftingEvent::UPDATE_BUTTONS : CraftingEvent::DISENCHANTED_LAST_CARD);
    sound_->playSound(SoundKey::BUY_ITEM);
    windows_->showWindow(Windows::DISENCHANT_RESULTS,
                         DataMap::with("total", answer->total, "isCP", answer->isCP));
}

INJECTABLE(CleanupCards)

bool CleanupCards::hasSpareCards(const std::string& version) const {
    return std::ranges::any_of(cards_->getListWithoutCopy(), [&](const UserCard& card) {
        return card.quantity > limits_->getForCrafting() && spells_->getSpell(card.name, version);
    });
}

void CleanupCards::execute() {
    windows_->showWindow(Windows::CLEANUP_CONFIRM)
        ->events()
        .listen(WindowResult::CONFIRMED, life_, [this] { runAlone(ask()); });
}

Chain<> CleanupCards::ask() {
    const auto answer = co_await server_->ask(wire::CleanupCards());
    if (!answer) co_return;
    cards_->tradeInCapStacks();
    sound_->playSound(SoundKey::BUY_ITEM);
    windows_->showWindow(Windows::CLEANUP_RESULTS,
                         DataMap::with("earned", std::to_string(answer->earned), "cardCount",
                                       std::int32_t(answer->cardCount), "isCP", answer->isCP));
    send(CraftingEvent::CLEANUP_COMPLETE);
}

}  // namespace quill
