#include "client/views/show/ScreenCombatAnimator.h"

#include <algorithm>
#include <utility>

#include "client/core/board/GameWorldLayers.h"
#include "client/core/board/GetTileDisplayPoint.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/views/board/AnimationPlayer.h"
#include "client/views/board/CombatObjectContainer.h"
#include "client/views/board/DamageFlyupView.h"
#include "client/views/board/SpellAnimation.h"
#include "client/views/board/StrikeAnimation.h"
#include "rules/state/cards/SpellComponent.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(ScreenCombatAnimator)

void ScreenCombatAnimator::timedCallback(double seconds, Done done) {
    manager_->wait(seconds, std::move(done));
}

void ScreenCombatAnimator::flyup(const DamageGroupPtr& group, std::string_view type, Done done) {
    manager_->run(manager_->start(std::move(done)), numbers_->execute(group, std::string(type)));
}

void ScreenCombatAnimator::attackAnimation(const CombatAnimationRequest& request, Done done,
                                           Done impact) {
    const Id id = manager_->start(std::move(done), std::move(impact), request.striking);
    manager_->run(id, strikes_->attack(id, request));
}

void ScreenCombatAnimator::healAnimation(const Piece& healer, const Piece& target,
                                         const DamageGroupPtr& heals, Done done) {
    const Id id = manager_->start(std::move(done), {}, healer);
    manager_->run(id, heal(id, healer, target, heals));
}

Chain<> ScreenCombatAnimator::heal(Id id, Piece healer, Piece target, DamageGroupPtr heals) {
    co_await strikes_->heal(id, healer, target);
    co_await numbers_->execute(heals, "heal");
}

void ScreenCombatAnimator::playAnimation(const AnimationRequest& request, const TileList& tiles,
                                         Done done) {
    const AnimationPicture picture = player_->find(request);
    const bool onFigure = request.sheet.empty();
    std::vector<platform::Point> points;
    for (const Tile tile : tiles) {
        points.push_back(onFigure ? tiles_->getTilePoint(tile) : tiles_->getTileRealPoint(tile));
    }
    if (!points.empty()) sound_->playInGameSound(picture.sound);
    const Id id = manager_->start(std::move(done));
    manager_->run(id, player_->play(id, picture, points, GameWorldLayers::COMBAT_ANIMATION));
}

void ScreenCombatAnimator::spellAnimation(const SpellAnimationRequest& request, Done done,
                                          Done goOn) {
    spells_->execute(request, std::move(done), std::move(goOn));
}

SpellSpriteData ScreenCombatAnimator::getData(const SpellAction& action,
                                              const SpellComponent& component) {
    return spells_->getData(action, component);
}

}  // namespace quill
