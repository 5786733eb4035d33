/*
 * Remembers where each card in the hand came from, and finds the points on the board that spells
 * aim at. CardOrigins keeps pairs of a weak card pointer and an origin, so remembering a card
 * doesn't keep it alive. Each set() ends in the one that takes a ready origin, which drops the old
 * entry first.
 */
#include "client/views/hand/CardOrigins.h"

#include "client/core/board/PerspectiveScale.h"
#include "client/core/board/WorldDisplay.h"
#include "rules/play/effects/StealthDisplayStrategy.h"
#include "rules/play/targets/SpellAreaTargetStrategy.h"
#include "rules/play/targets/SpellTargetStrategy.h"
#include "rules/state/actions/SpellAction.h"
#include "rules/state/match/GetMainBase.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(CardOrigins)
INJECTABLE(CardTarget)

platform::Point CardTarget::get(const SpellAction& action) const {
    return world_->middleOf(tileOf(areas_->get(action)));
}

platform::Point CardTarget::home(const SpellAction& action, platform::Point otherwise) const {
    // The caster's main base may be gone; the caller's own point is used then.
    const Piece castle = castles_->findByOwner(action.owner);
    return castle ? world_->middleOf(castle->tile()) : otherwise;
}

bool CardTarget::isSecret(const SpellAction& action) const {
    // An immediate spell has no target to show, so it is secret unless it is a sub-action.
    // Everything else is secret only if it aims at a hidden unit.
    const bool isAimless =
        targets_->getTargetInfo(action.spell).type == SpellTargetInfo::TYPE_IMMEDIATE;
    if (isAimless && !action.isSubAction) return true;
    const Piece target = match_->getExistingCombatObject(action.target);
    return target && stealth_->isHiddenUnit(target);
}

void CardOrigins::set(const HandCard& card, const Action& giver) {
    CardScreenPosition origin = deck_->get();
    if (giver) {
        const auto* const cast = dynamic_cast<const SpellAction*>(giver.get());
        // Only the point is replaced; type and height remain those of the deck.
        origin.screenPt = cast ? targets_->get(*cast) : platform::Point{};
    }
    set(card, origin);
}

void CardOrigins::set(const HandCard& card, Tile tile) {
    set(card, {.type = CardScreenPosition::BOARD,
               .screenPt = world_->middleOf(tile),
               .height = perspective_->tileSize().y});
}

void CardOrigins::set(const HandCard& card, const CardScreenPosition& origin) {
    if (!card) return;
    // Keeps one entry per card, so that get() can stop at the first match.
    forget(card);
    origins_.emplace_back(card, origin);
}

std::optional<CardScreenPosition> CardOrigins::get(const HandCard& card) const {
    for (const auto& [known, origin] : origins_) {
        if (known.lock() == card) return origin;
    }
    return {};
}

void CardOrigins::forget(const HandCard& card) {
    std::erase_if(origins_, [&](const auto& entry) {
        // Entries of cards that no longer exist are swept out along the way.
        return entry.first.expired() || entry.first.lock() == card;
    });
}

}  // namespace quill
