#include "rules/triggers/CastOnGainGold.h"

#include <fmt/format.h>

#include "base/LoggedError.h"
#include "rules/cards/Spell.h"
#include "rules/cards/SpellModel.h"
#include "rules/content/GameConfig.h"
#include "rules/effects/EffectsProvider.h"
#include "rules/hand/PlayerSpells.h"
#include "rules/hand/SpellEvent.h"
#include "rules/match/MatchData.h"
#include "rules/match/MatchModel.h"
#include "rules/pieces/ICombatObjectInstance.h"
#include "rules/triggers/ActivateEventSpells.h"

namespace quill {

INJECTABLE(CastOnGainGold)

Chain<> CastOnGainGold::activateProcs(std::string owner, std::int32_t amount) {
    if (amount == 0) co_return;
    feedHand(owner, amount);
    const bool isScaled = !config_->getBoolean("greedNotScale", match_->currentVersion());
    Pieces pieces = match_->getCombatObjects();
    std::erase_if(pieces,
                  [&](const Piece& piece) { return piece->isDead() || piece->owner() != owner; });
    for (const Piece& piece : pieces) {
        // The one before may have killed it or taken it over.
        if (piece->isDead() || piece->owner() != owner) continue;
        co_await castGreed(piece, isScaled ? amount : 1);
    }
}

void CastOnGainGold::feedHand(std::string_view owner, std::int32_t amount) {
    const PlayerSpells* hand = match_->getPlayerSpells(owner);
    if (!hand) {
        const std::int32_t turn = match_->matchData() ? match_->matchData()->turnCount : 0;
        send(LOG_ERROR, {.message = fmt::format("Invalid spells {} {}", owner, turn)});
        return;
    }
    bool isAnyFed = false;
    for (const HandCard& card : hand->getList()) {
        const Spell* definition = cards_->getSpell(card->name, match_->currentVersion());
        if (!definition || definition->greed.empty()) continue;
        card->setMod(definition->greed, card->mod(definition->greed) + amount);
        isAnyFed = true;
    }
    if (isAnyFed) send(SpellEvent::LIST_UPDATED);
}

Chain<> CastOnGainGold::castGreed(Piece piece, std::int32_t times) {
    if (times <= 0) co_return;
    const CastGroup group = casts_->getGroup();
    const auto cards = effects_->getEffectsWithStringValues(piece, "greed", EffectFilter::BASIC);
    group->addFromEffectList(piece->owner(), cards, piece, nullptr, times);
    co_await casts_->executeAndRelease(group);
}

}  // namespace quill
