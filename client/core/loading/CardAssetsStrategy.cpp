/*
 * Collects the files for a card by walking through its components. addAnimations adds each
 * component's animation and sound and then calls a visitor; for the card itself that visitor is
 * addComponent, which follows summoned pieces and effects further. Everything goes into one
 * AssetList that is passed along by reference. The walk reads the match as it is now, so cards
 * dealt by the server later can change the result.
 */
#include "client/core/loading/CardAssetsStrategy.h"

#include <algorithm>

#include "client/core/loading/AnimationAssets.h"
#include "client/core/loading/MapObjectAssetsStrategy.h"
#include "client/core/looks/SpellSpriteRepository.h"
#include "rules/state/cards/GetCardInfo.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/cards/SpellComponent.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/Effect.h"

namespace quill {

INJECTABLE(CardAssetsStrategy)

AssetList CardAssetsStrategy::getForUser(std::string_view name, std::string_view owner) const {
    AssetList list;
    const Spell* card = content_->card(name);
    if (!card) return list;
    // Foil comes from the card's name and colour from its owner; both are passed on to the pieces
    // it brings.
    const Look look{GetCardInfo::isShinyFromName(name), match_->getOwnerColor(owner)};
    list.cards.emplace(name);
    addAnimations(*card, look, list, [&](const SpellComponent& component) {
        addComponent(*card, component, look, list);
    });
    return list;
}

void CardAssetsStrategy::addAnimations(const Spell& card, const Look& look, AssetList& list,
                                       const Visit& visit) const {
    std::int32_t index = 0;
    const auto add = [&](const SpellComponent* component) {
        // Counts even an empty component, because the table is asked by position. After two plain
        // components the first conditional one has place 2.
        const std::int32_t place = index++;
        if (!component) return;
        const SpellSpriteData* row = cardAnimations_->getData(card, component->name, place);
        if (row) {
            animations_->addAnimation(row->animationName, look.isFoil, list);
            list.sounds.insert(row->sound);
        }
        // Visited even without a row in the table, since the component may still bring a piece or
        // an effect.
        if (visit) visit(*component);
    };
    for (const auto& component : card.components) add(component.get());
    // A condition is "key,component": "a,b" gives "b". Without a comma, find returns npos, and
    // npos + 1 wraps to 0, so the whole text is taken.
    for (const auto* conditions : {&card.faction_component, &card.unitType_component})
        for (const std::string& condition : *conditions)
            add(content_->component(condition.substr(condition.find(',') + 1)));
}

void CardAssetsStrategy::addComponent(const Spell& card, const SpellComponent& component,
                                      const Look& look, AssetList& list) const {
    const std::string& handler = component.handler;
    if (handler == "SummonSpell" || handler == "ConstructSpell" || handler == "TransformSpell") {
        const std::string name = newcomerOf(card, component);
        if (!name.empty()) list.add(pieces_->getForObject(name, look.isFoil, look.color));
    } else if (handler == "EffectSpell") {
        addEffect(content_->valueOf(component, card.name), look, list);
    }
}

/// Empty when chance decides and the server hasn't said yet.
std::string CardAssetsStrategy::newcomerOf(const Spell& card,
                                           const SpellComponent& component) const {
    // For these commands the component's value is a key into the match's special cards, not the
    // name of a piece; the first card dealt under it is used.
    constexpr std::string_view DEALT[] = {"__random", "auto_summon_random", "specialCards"};
    if (std::ranges::find(DEALT, component.command) == std::end(DEALT))
        return content_->valueOf(component, card.name);
    // May be null when no match is there; the name then stays empty and addComponent adds no
    // piece.
    MatchData* const match = match_->matchData();
    const auto* const dealt = match ? match->getSpecialCards().find(component.getValue()) : nullptr;
    return dealt && !dealt->empty() ? dealt->front() : "";
}

/// An effect may cast cards, whose animations are seen too.
void CardAssetsStrategy::addEffect(std::string_view name, const Look& look, AssetList& list) const {
    // Only the part before the bar names the effect: "burn|3" becomes "burn", and a name without a
    // bar stays whole.
    name = name.substr(0, name.find('|'));
    animations_->addEffectSprite(name, list);
    const Effect* effect = content_->effect(name);
    if (!effect) return;
    // No visitor is given, so the walk ends here. Otherwise two cards whose effects cast each
    // other would recurse without end.
    for (const std::string& value : effect->getValues())
        if (const Spell* card = content_->card(value)) addAnimations(*card, look, list);
}

}  // namespace quill
