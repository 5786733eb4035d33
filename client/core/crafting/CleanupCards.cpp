#include "client/core/crafting/CleanupCards.h"

#include <algorithm>

#include "client/controller/View.h"
#include "client/controller/WindowController.h"
#include "client/core/collection/AskForChange.h"
#include "client/core/collection/UserCardsModel.h"
#include "client/core/crafting/CraftingEvent.h"
#include "client/core/decks/DeckCopyLimitStrategy.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "rules/state/cards/SpellModel.h"
#include "wire/messages/Cards.h"

namespace quill {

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
