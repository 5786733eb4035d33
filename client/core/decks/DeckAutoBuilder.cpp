#include "client/core/decks/DeckAutoBuilder.h"

#include <algorithm>
#include <cstdlib>
#include <limits>
#include <map>
#include <utility>
#include <vector>

#include "client/controller/DialogPopupController.h"
#include "client/controller/StateEvent.h"
#include "client/controller/View.h"
#include "client/controller/WindowEvent.h"
#include "client/core/collection/CardsEvent.h"
#include "client/core/collection/DeckCopyLimitStrategy.h"
#include "client/core/content/MetaGameConfig.h"
#include "client/core/decks/DeckEditorModel.h"
#include "client/core/decks/UserDecksModel.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "platform/data/Random.h"
#include "rules/state/cards/GetCardInfo.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/cards/SpellModel.h"

namespace quill {

INJECTABLE(DeckAutoBuilder)

namespace {

/// What the cards of a good deck cost, from the cheapest on.
struct Curve {
    std::vector<std::int32_t> units;
    std::vector<std::int32_t> others;

    std::size_t size() const { return units.size() + others.size(); }
};
const Curve CURVE_OF_40 = {
    {1, 1, 2, 2, 2, 2, 3, 3, 3, 3, 3, 3, 4, 4, 4, 4, 4, 4, 5, 5, 5, 5, 6, 6, 6, 7, 7, 8, 9, 10},
    {2, 2, 2, 2, 3, 3, 4, 4, 5, 7}};
const Curve CURVE_OF_50 = {{1, 1, 2, 2, 2, 2, 2, 2, 3, 3, 3, 3, 3, 3, 3, 3, 4, 4, 4,
                            4, 4, 4, 4, 4, 5, 5, 5, 5, 5, 6, 6, 6, 6, 7, 7, 8, 9, 10},
                           {2, 2, 2, 2, 2, 3, 3, 3, 4, 4, 5, 7}};

/// The units of a deck, or all else that is in it.
struct Share {
    bool isNeeded() const { return costs.size() < curve.size(); }
    /// What the next card should cost; 0 when all is as it should be.
    std::int32_t wantedCost() const;
    /// A card that costs about that; null when none is left.
    const Spell* pick(platform::Random& random) const;

    const std::vector<std::int32_t>& curve;
    std::vector<std::int32_t> costs = {};      // of the cards in the deck
    std::vector<const Spell*> available = {};  // each as often as there are copies
};

std::int32_t Share::wantedCost() const {
    std::vector<std::int32_t> sorted = costs;
    std::ranges::sort(sorted);
    for (std::size_t i = 0; i < curve.size(); ++i) {
        if (i >= sorted.size() || std::abs(sorted[i] - curve[i]) > 1) return curve[i];
    }
    return 0;
}

const Spell* Share::pick(platform::Random& random) const {
    const std::int32_t cost = wantedCost();
    for (const std::int32_t tolerance : {0, 1, std::numeric_limits<std::int32_t>::max()}) {
        std::vector<const Spell*> candidates;
        std::ranges::copy_if(available, std::back_inserter(candidates), [&](const Spell* card) {
            return std::abs(card->cost - cost) <= tolerance;
        });
        if (!candidates.empty()) return candidates[random.below(candidates.size())];
    }
    return nullptr;
}

}  // namespace

void DeckAutoBuilder::postConstruct() {
    listen(StateEvent::SWITCH_STATE, &DeckAutoBuilder::stop);
    listen(CardsEvent::DECK_SELECT, &DeckAutoBuilder::stop);
}

void DeckAutoBuilder::fill() {
    if (!std::exchange(isFilling_, true)) addNext();
}

void DeckAutoBuilder::offerBefore(const std::function<void()>& leave) {
    const bool wasFilling = isFilling_;
    while (isFilling_) add();
    const auto deck = editor_->current();
    const bool isFull = !deck || std::ssize(deck->getCardList()) >= config_->deckSizeMinimum;
    if (isFull || wasFilling) return leave();
    const auto question = dialogs_->confirmWithKeys("deckEditor.back.autoBuildPrompt",
                                                    "deckEditor.autoBuildPrompt.cancel",
                                                    "deckEditor.autoBuildPrompt.confirm");
    question->events().listen(WindowResult::CANCELLED_WITH_BUTTON, life_, leave);
    question->events().listen(WindowResult::CONFIRMED, life_, this, &DeckAutoBuilder::fill);
}

void DeckAutoBuilder::stop() {
    cancel(&DeckAutoBuilder::addNext);
    isFilling_ = false;
}

void DeckAutoBuilder::addNext() {
    constexpr double BETWEEN_CARDS = 0.2;  // seconds
    add();
    if (!isFilling_) return;
    sound_->playSound(SoundKey::CARD_HOLD);
    after(BETWEEN_CARDS, &DeckAutoBuilder::addNext);
}

void DeckAutoBuilder::add() {
    const auto size = [this] {
        const auto deck = editor_->current();
        return deck ? std::ssize(deck->getCardList()) : config_->deckSizeMinimum;
    };
    const auto before = size();
    if (before >= config_->deckSizeMinimum) return stop();
    const std::string card = getNextCard();
    if (!card.empty()) editor_->swapCollectionCard(card);
    if (size() > before) return;
    // What the deck refuses once, it refuses for ever.
    stop();
    if (card.empty()) dialogs_->basic(localeText("deckEditor.autoBuild.noCards"));
}

std::string DeckAutoBuilder::getNextCard() {
    const Curve& curve = config_->deckSizeMinimum == 50 ? CURVE_OF_50 : CURVE_OF_40;
    Share units{curve.units};
    Share others{curve.others};
    const auto shareOf = [&](const Spell& card) -> Share& {
        return card.spell_type.starts_with("unit") ? units : others;
    };
    std::map<std::string, std::int32_t> copies;  // by the name that all versions of a card share
    for (const UserCard& used : editor_->getCurrentDeck()) {
        const Spell& card = *spells_->getSpell(used.name, editor_->cmsVersion);
        copies[GetCardInfo::getSourceNameFromSpell(card)] += used.quantity;
        auto& costs = shareOf(card).costs;
        costs.insert(costs.end(), used.quantity, card.cost);
    }
    if (units.costs.size() + others.costs.size() >= curve.size()) return {};
    for (const UserCard& unused : editor_->getUnusedCards()) {
        const Spell& card = *spells_->getSpell(unused.name, editor_->cmsVersion);
        const bool isEnough =
            copies[GetCardInfo::getSourceNameFromSpell(card)] >= limits_->getForDeck();
        if (unused.quantity <= 0 || isEnough || card.mono_faction) continue;
        auto& available = shareOf(card).available;
        available.insert(available.end(), unused.quantity, &card);
    }
    const bool othersFirst =
        !units.isNeeded() || (others.isNeeded() && others.wantedCost() < units.wantedCost());
    const Spell* card = (othersFirst ? others : units).pick(*random_);
    if (!card) card = (othersFirst ? units : others).pick(*random_);
    return card ? card->name : std::string();
}

}  // namespace quill
