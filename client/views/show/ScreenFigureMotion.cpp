#include "client/views/show/ScreenFigureMotion.h"

#include <cmath>
#include <utility>

#include "client/core/board/GetTileDisplayPoint.h"
#include "client/core/board/ObjectView.h"
#include "client/core/board/PerspectiveScale.h"
#include "client/core/looks/GraphicSourceStrategy.h"
#include "client/core/looks/ObjectSoundRepository.h"
#include "client/core/looks/SpriteAssetStrategy.h"
#include "client/framework/assets/BoneAssetLoader.h"
#include "client/framework/assets/TextureAtlasLoader.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/views/board/CombatObjectContainer.h"
#include "client/views/board/CombatObjectDisplay.h"
#include "platform/data/Random.h"
#include "rules/state/actions/ActionPlaybackEvent.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(ScreenFigureMotion)

namespace {

constexpr double SLIDE_SPEED = 5;  // tiles a second
constexpr int FOOTSTEPS = 8;

}  // namespace

void ScreenFigureMotion::postConstruct() {
    listen(ActionPlaybackEvent::CANCEL, &ScreenFigureMotion::arriveAll);
    listen(MatchEvent::RESET, &ScreenFigureMotion::dropAll);
}

// The match may have been loaded anew in the middle of a walk.
void ScreenFigureMotion::dropAll() {
    ways_.clear();
    for (const auto& container : display_->getContainers()) {
        objects_->loopDefaultAnimation(container->piece()->id());
    }
}

bool ScreenFigureMotion::hasFigure(const Piece& piece) const {
    return objects_->isReady(piece->id());
}

ObjectAnimation ScreenFigureMotion::walkOf(const Piece& piece) const {
    if (!assets_->isSheet(piece)) return {"", "walk"};
    return {assets_->getSheet(piece), assets_->getKey(piece, "walk")};
}

void ScreenFigureMotion::beginWalk(const Piece& piece) {
    objects_->loop(piece->id(), walkOf(piece));
}

void ScreenFigureMotion::endWalk(const Piece& piece) {
    arrive(piece->id());  // if the board has stopped it on the way
    const auto figure = objects_->find(piece->id());
    if (figure && figure->animation() == walkOf(piece).key) figure->loopDefault();
}

void ScreenFigureMotion::step(const Piece& piece, Tile to, double seconds, Done done) {
    playFootstep(piece);
    move(piece, to, seconds, platform::Ease::LINEAR, std::move(done));
}

void ScreenFigureMotion::slide(const Piece& piece, Tile to, Done done) {
    const auto figure = objects_->find(piece->id());
    if (!figure) return done();
    // Nobody slides of their own will.
    if (figure->animation() == "idle") objects_->play(piece->id(), {"", "hit"});
    const platform::Point size = perspective_->tileSize();
    const Tile goal = tiles_->flipTile(to);
    const double across = std::floor(figure->point().x / size.x) - goal.x;
    const double down = std::floor(figure->point().y / size.y) - goal.y;
    move(piece, to, std::hypot(across, down) / SLIDE_SPEED, platform::Ease::CIRCULAR_OUT,
         std::move(done));
}

void ScreenFigureMotion::move(const Piece& piece, Tile to, double seconds, platform::Ease ease,
                              Done done) {
    const std::string& id = piece->id();
    arrive(id);
    const platform::Point goal = tiles_->getTilePoint(to);
    const auto arrived = std::make_shared<Done>(std::move(done));
    ways_[id] = {goal, arrived};
    objects_->move(id, goal, seconds, ease, life_.guard([this, id, arrived] { arrive(id); }));
}

void ScreenFigureMotion::arrive(const std::string& id) {
    const auto way = ways_.extract(id);
    if (!way) return;
    const auto done = way.mapped().done.lock();
    objects_->setPoint(id, way.mapped().to);
    if (done && *done) (*done)();
}

void ScreenFigureMotion::arriveAll() {
    for (const auto& entry : std::map(ways_)) arrive(entry.first);
}

void ScreenFigureMotion::turn(const Piece& piece) {
    if (const auto container = display_->getContainer(piece)) container->turn();
}

void ScreenFigureMotion::showSelected(const Piece& piece, bool isSelected) {
    if (const auto container = display_->getContainer(piece)) container->setSelected(isSelected);
}

void ScreenFigureMotion::preload(std::string_view name, std::string_view owner, Done done) {
    const std::string color = match_->getOwnerColor(owner);
    const std::string& version = match_->currentVersion();
    const std::string sheet = assets_->getSheetForTemplate(name, color, version);
    if (!sheet.empty()) return sheets_->preload(sheet, std::move(done));
    bones_->preload(assets_->getBoneForTemplate(name, color, version), std::move(done));
}

void ScreenFigureMotion::remakeForNewOwner(const Piece& piece, Done done) {
    display_->remakeForNewOwner(piece, std::move(done));
}

void ScreenFigureMotion::fadeIn(const Piece& piece) { display_->fadeIn(piece); }

void ScreenFigureMotion::fadeOut(const Piece& piece) {
    if (const auto container = display_->getContainer(piece)) container->setFadeOut();
}

void ScreenFigureMotion::playFootstep(const Piece& piece) {
    const std::string& sound = sounds_->getSoundData(graphics_->getForInstance(piece)).move;
    if (!sound.empty() && sound != "FOOTSTEP") return;
    const int which = 1 + static_cast<int>(random_->uniform() * FOOTSTEPS);
    sound_->playInGameSound(SoundKey::FOOTSTEP + std::to_string(which));
}

}  // namespace quill
