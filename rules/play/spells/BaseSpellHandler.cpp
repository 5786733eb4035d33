/*
 * Gives card handlers their shared steps: working out a value, finding targets and points, and
 * playing animations. A target is read as a tile first and as a piece second. Animation requests
 * are put together in describeAnimation(), which both playing methods use. Nothing about a cast is
 * stored in the handler, since casts can run inside one another.
 */
#include "rules/play/spells/BaseSpellHandler.h"

#include <stdexcept>

#include "platform/data/Numbers.h"
#include "rules/play/show/CombatAnimator.h"
#include "rules/play/spells/SpellBaseDamageStrategy.h"
#include "rules/play/targets/SpellAreaTargetStrategy.h"
#include "rules/play/targets/SpellComponentTargetStrategy.h"
#include "rules/state/actions/DamageGroup.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/cards/SpellComponent.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/Effect.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

namespace {

platform::Point centreOf(const Piece& piece) { return platform::Point(piece->x(), piece->y()); }

}  // namespace

std::int32_t BaseSpellHandler::getFullActiveValue(const SpellAction& action,
                                                  const SpellComponent& component,
                                                  const Piece& primaryTarget) const {
    const std::int32_t value = values_->getFullActiveValue(action.owner, component, primaryTarget);
    // A multiplier of 0 means that none is set and leaves the value alone. Otherwise a value of 3
    // with multiplier 2 gives 6.
    return action.multiplier == 0 ? value : platform::toInt32(double(value) * action.multiplier);
}

BaseSpellHandler::Targets BaseSpellHandler::getAreaTargetsFromComp(
    SpellAction& action, const SpellComponent& component) const {
    // The action itself is passed along too, so that the search can write to it.
    return componentTargets_->getAllTargets(component, action.owner, action.target, &action);
}

platform::Point BaseSpellHandler::getAreaTarget(const SpellAction& action) const {
    return areaTarget_->get(action);
}

std::optional<platform::Point> BaseSpellHandler::findTargetPoint(const SpellAction& action) const {
    // A target that reads as a tile wins. Only otherwise is it looked up as a piece, whose current
    // place is used.
    if (const auto point = readPoint(action.target)) return point;
    const Piece piece = match_->getTargetFromAction(&action, action.target);
    return piece ? std::optional(centreOf(piece)) : std::nullopt;
}

platform::Point BaseSpellHandler::getTargetPoint(const SpellAction& action) const {
    return findTargetPoint(action).value_or(platform::Point());
}

platform::Point BaseSpellHandler::getTargetCoordinates(const SpellAction& action) const {
    // An empty target and one that leads to no piece throw different messages, so the log tells
    // which it was.
    if (action.target.empty()) throw std::runtime_error("No action target " + action.spell);
    const auto point = findTargetPoint(action);
    if (!point) throw std::runtime_error("No instance! " + action.spell);
    return *point;
}

Chain<> BaseSpellHandler::doSpellAnimation(Cast action, const SpellComponent& component,
                                           platform::Point point, Pieces targets, Targets found) {
    const auto request = describeAnimation(action, component, point, targets, found);
    // The leave to go on is passed empty, so the chain waits for done alone. The request lives in
    // the chain and stays valid until then.
    co_await answered([&](Done done) { animator_->spellAnimation(request, std::move(done), {}); });
}

Chain<> BaseSpellHandler::animateEach(Cast action, const SpellComponent& component, Pieces pieces) {
    Together all;
    for (const Piece& piece : pieces) {
        const auto request = describeAnimation(action, component, centreOf(piece));
        // Each animation gets its own callback from the group. They start without waiting for one
        // another, and the chain goes on when the last has ended.
        animator_->spellAnimation(request, all.add(), {});
    }
    co_await all.over();
}

SpellAnimationRequest BaseSpellHandler::describeAnimation(const Cast& action,
                                                          const SpellComponent& component,
                                                          platform::Point point,
                                                          const Pieces& targets,
                                                          const Targets& found) const {
    SpellAnimationRequest request{action, &component, point};
    request.targets = targets;
    // The tiles are laid around the animation's centre, which can differ from the point given for
    // the request.
    request.tiles = componentTargets_->getAreaPoints(
        component, getAnimationCentre(*action, component, found.primaryTargetId));
    const SpellComponentTargetData& data = component.targetCacheData;
    // A chain takes precedence over a random target: a component that is both gets chain data and
    // keeps the given point as centre.
    if (data.chain) {
        request.chain =
            componentTargets_->getChainAnimationData(action->owner, action->originalTarget, targets)
                .value_or(ChainDisplayData());
    } else if (data.random) {
        // The animation moves to the piece that chance has drawn. If it can't be found any more,
        // the given point stays.
        const Piece drawn = match_->getCombatObject(found.primaryTargetId);
        if (drawn) request.centre = centreOf(drawn);
    }
    return request;
}

platform::Point BaseSpellHandler::getAnimationCentre(const SpellAction& action,
                                                     const SpellComponent& component,
                                                     std::string_view primaryTargetId) const {
    // The order matters: a magnet draws the area to itself before the primary target counts, and
    // the card's aim is used when there is neither.
    if (const Piece magnet = componentTargets_->getMagnetTarget(action.owner, component)) {
        return centreOf(magnet);
    }
    if (const Piece primary = match_->getCombatObject(primaryTargetId)) return centreOf(primary);
    return getTargetPoint(action);
}

bool BaseSpellHandler::waitsForNumbers(const SpellAction& action, const SpellComponent& component,
                                       const SpellSpriteData& looks) const {
    // A sub-action without an animation never holds up the next component, whatever its card says.
    if (action.subAction() && !looks.hasAnimation()) return false;
    const Spell* card = content_->card(action.spell);
    // Looks that don't wait for the numbers still do so on the card's last component, so the card
    // doesn't end before they have gone. An unknown card waits as well.
    return !looks.noWaitForFlyup || !card || card->isLastComp(&component);
}

}  // namespace quill
