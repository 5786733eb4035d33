#include "client/views/board/ProjectileSystem.h"

#include <cmath>
#include <numbers>
#include <utility>

#include "client/core/board/GameWorldLayers.h"
#include "client/core/board/ObjectView.h"
#include "client/core/board/PerspectiveScale.h"
#include "client/core/looks/GraphicSourceStrategy.h"
#include "client/core/looks/LookTables.h"
#include "client/core/looks/ObjectFacingStrategy.h"
#include "client/framework/display/UIScaling.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/views/board/AnimationPlayer.h"
#include "rules/state/actions/ActionPlaybackEvent.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(ProjectileSystem)

namespace {

constexpr std::int32_t LAYER = GameWorldLayers::COMBAT_ANIMATION;
constexpr double SLOWEST = 1;  // tiles a second

AnimationPicture boltOf(const ProjectileMetadata& row) {
    if (!row.boltBone.empty()) return {.bone = row.boltBone, .clip = "idle"};
    return {.sheet = row.boltSheet, .asset = row.boltKey};
}

}  // namespace

void ProjectileSystem::postConstruct() {
    // After the animations: those who shot have been told by then.
    listen(ActionPlaybackEvent::CANCEL, &ProjectileSystem::removeAll);
    listen(MatchEvent::RESET, &ProjectileSystem::removeAll);
}

const ProjectileMetadata* ProjectileSystem::findRow(const Piece& piece) const {
    return rows_->getData(graphics_->getForInstance(piece));
}

ProjectileMetadata ProjectileSystem::rowOf(const Shot& shot) const {
    const ProjectileMetadata* const own = findRow(shot.shooter);
    if (own && !shot.isCast) return *own;
    const ProjectileMetadata* const cast = rows_->getData("cast");
    return cast ? *cast : ProjectileMetadata();
}

double ProjectileSystem::flightOf(const Shot& shot, const ProjectileMetadata& row) const {
    const double tiles =
        std::hypot(shot.to.x - shot.from.x, shot.to.y - shot.from.y) / perspective_->tileSize().x;
    return tiles / std::max(row.boltSpeed, SLOWEST);
}

double ProjectileSystem::secondsOf(const Shot& shot) const {
    const ProjectileMetadata row = rowOf(shot);
    return row.delay / 1000.0 + flightOf(shot, row);
}

void ProjectileSystem::animate(const Shot& shot, Done arrived) {
    const std::string id = "projectile-arrow" + std::to_string(++last_);
    flying_.push_back(id);
    ChainRun::start(fly(id, shot, std::move(arrived)), flights_, *tweener_,
                    [this, id](std::exception_ptr) {
                        objects_->remove(id);
                        std::erase(flying_, id);
                    });
}

void ProjectileSystem::removeAll() {
    flights_.renew();
    for (const std::string& id : std::exchange(flying_, {})) objects_->remove(id);
}

Chain<> ProjectileSystem::fly(std::string id, Shot shot, Done arrived) {
    const ProjectileMetadata row = rowOf(shot);
    const bool counters = shot.isCounterAttack && !row.counterImpactAnimation.empty();
    const AnimationPicture impact = player_->find(
        counters ? row.counterImpactAnimation : row.attackImpactAnimation, shot.shooter->isFoil);
    co_await Pause{row.delay / 1000.0};
    co_await player_->load(boltOf(row));
    co_await player_->load(impact);

    launch(id, row, shot);
    co_await answered([&](Done done) {
        objects_->move(id, shot.to, flightOf(shot, row), platform::Ease::LINEAR, std::move(done));
    });
    const double rotation = objects_->isReady(id) ? objects_->find(id)->rotation() : 0;
    arrived();

    objects_->remove(id);
    if (impact.isEmpty()) co_return;
    player_->show(id, impact, shot.to, LAYER);
    if (row.rotateImpact) objects_->rotate(id, rotation / std::numbers::pi * 180);
    // Of many bolts that land at once one hears the last.
    if (!impact.sound.empty())
        sound_->playSound(impact.sound, {.refId = "projectileSound", .isInGame = true});
    co_await answered([&](Done done) { objects_->whenComplete(id, std::move(done)); });
}

void ProjectileSystem::launch(const std::string& id, const ProjectileMetadata& row,
                              const Shot& shot) {
    const platform::Point from{
        shot.from.x + row.offset.x * scaling_->scaleX() * facing_->get(shot.shooter),
        shot.from.y + row.offset.y * scaling_->scaleY()};
    player_->show(id, boltOf(row), from, LAYER);
    if (row.boltScale != 0) objects_->setScale(id, row.boltScale, row.boltScale);
    const double angle = std::atan2(shot.to.y - shot.from.y, shot.to.x - shot.from.x);
    objects_->rotate(id, angle / std::numbers::pi * 180);
}

}  // namespace quill
