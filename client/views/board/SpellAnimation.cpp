#include "client/views/board/SpellAnimation.h"

#include <algorithm>
#include <utility>

#include "client/core/board/GameWorldLayers.h"
#include "client/core/board/GetTileDisplayPoint.h"
#include "client/core/looks/SpellSpriteRepository.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/views/board/AnimationPlayer.h"
#include "rules/play/effects/EffectGivers.h"
#include "rules/play/effects/EffectsProvider.h"
#include "rules/state/actions/SpellAction.h"
#include "rules/state/cards/GetCardInfo.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/cards/SpellComponent.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/Effect.h"
#include "rules/state/pieces/ICombatObject.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(FindCaster)
INJECTABLE(SpellAnimation)

namespace {

bool namesCard(const Effect* effect, const std::string& card) {
    return effect && std::ranges::count(effect->getValues(), card) > 0;
}

constexpr std::int32_t LAYER = GameWorldLayers::UNITS_AND_BUILDINGS;

/// When the last link of a chain begins, in seconds.
double lastLinkOf(const ChainDisplayData& chain, double between) {
    std::int32_t last = 0;
    for (const auto& link : chain.getList()) last = std::max(last, link.sequenceOrdinal);
    return last * between;
}

}  // namespace

Piece FindCaster::execute(const SpellAction& action) const {
    if (!action.isSubAction) return nullptr;
    // Cards without a victim of their own begin with whoever casts them.
    const Piece first = match_->getExistingCombatObject(action.target);
    for (const Piece& piece : {action.originalSource, first}) {
        if (piece && piece->owner() == action.owner && casts(piece, action.spell)) return piece;
    }
    for (const auto* givers : {&givers_->units(), &givers_->buildings()}) {
        for (const auto& [piece, definition, effects] : *givers) {
            const auto isIt = [&](const Effect* effect) { return namesCard(effect, action.spell); };
            if (piece->owner() == action.owner && std::ranges::any_of(effects, isIt)) return piece;
        }
    }
    return nullptr;
}

bool FindCaster::casts(const Piece& piece, const std::string& card) const {
    if (piece->isDead() || piece->name() == "castle") return false;
    if (content_->definition(piece).last_will_proc == card) return true;
    return std::ranges::any_of(effects_->getAllInclusive(piece), [&](const std::string& name) {
        return namesCard(content_->effect(name), card);
    });
}

SpellSpriteData SpellAnimation::getData(const SpellAction& action,
                                        const SpellComponent& component) const {
    const Spell* const card = content_->card(action.spell);
    const SpellSpriteData* const row =
        card ? sprites_->getData(*card, component.name, card->getCompOrdinal(&component)) : nullptr;
    if (row && row->hasAnimation()) return *row;
    const bool isSummon = component.handler == "SummonSpell" && sprites_->getSummonUnit();
    return isSummon ? *sprites_->getSummonUnit() : row ? *row : SpellSpriteData();
}

std::vector<platform::Point> SpellAnimation::pointsOf(const SpellAnimationRequest& request,
                                                      const std::string& type) const {
    TileList tiles;
    if (type == "tiles") {
        tiles = request.tiles;
    } else if (type != "center" || !request.centre) {
        for (const Piece& target : request.targets) tiles.push_back(target->tile());
    }
    if (tiles.empty() && request.centre) tiles = {tileOf(*request.centre)};
    if (tiles.empty()) tiles = request.tiles;
    std::vector<platform::Point> points;
    for (const Tile tile : tiles) points.push_back(tiles_->getTileRealPoint(tile));
    return points;
}

void SpellAnimation::execute(const SpellAnimationRequest& request, Done done, Done goOn) {
    const SpellSpriteData row =
        request.data ? *request.data : getData(*request.action, *request.component);
    const bool isFoil = GetCardInfo::isShinyFromName(request.action->spell);
    AnimationPicture picture = player_->find(row.animationName, isFoil);
    if (!row.hasAnimation()) picture.sound = row.sound;
    const Shots shots = shotsOf(request);
    if (picture.continueTime > 0) {
        Done& early = goOn ? goOn : done;
        double begun = request.chain ? lastLinkOf(*request.chain, row.chainTime) : 0;
        for (const auto& shot : shots) begun = std::max(begun, projectiles_->secondsOf(shot));
        manager_->wait(begun + picture.continueTime, std::exchange(early, {}));
    }
    const Id id = manager_->start([done = std::move(done), goOn = std::move(goOn)] {
        if (done) done();
        if (goOn) goOn();
    });
    if (request.chain) {
        return manager_->run(id, showChain(id, picture, *request.chain, row.chainTime));
    }
    manager_->run(id, showSpell(id, shots, picture, pointsOf(request, row.type)));
}

SpellAnimation::Shots SpellAnimation::shotsOf(const SpellAnimationRequest& request) const {
    Shots shots;
    const Piece caster = request.chain ? nullptr : casters_->execute(*request.action);
    if (!caster) return shots;
    for (const Piece& target : request.targets) {
        if (target->owner() == caster->owner()) continue;
        shots.push_back({.shooter = caster,
                         .from = tiles_->getTilePoint(caster->tile()),
                         .to = tiles_->getTilePoint(target->tile()),
                         .isCast = true});
    }
    return shots;
}

Chain<> SpellAnimation::showSpell(Id id, Shots shots, AnimationPicture picture,
                                  std::vector<platform::Point> points) {
    Together flights;
    for (const auto& shot : shots) projectiles_->animate(shot, flights.add());
    co_await flights.over();
    if (!points.empty()) sound_->playInGameSound(picture.sound);
    co_await player_->play(id, picture, points, LAYER);
}

Chain<> SpellAnimation::showChain(Id id, AnimationPicture picture, ChainDisplayData chain,
                                  double between) {
    Together links;
    for (const ChainDisplayData::Link& link : chain.getList()) {
        const platform::Point point = tiles_->getTileRealPoint(link.instance->tile());
        manager_->later(id, between * link.sequenceOrdinal,
                        [this, picture, point, done = links.add()] {
                            sound_->playInGameSound(picture.sound);
                            const Id one = manager_->start(done);
                            manager_->run(one, player_->play(one, picture, {point}, LAYER));
                        });
    }
    co_await links.over();
}

}  // namespace quill
