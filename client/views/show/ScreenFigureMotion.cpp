#include "client/views/show/ScreenFigureMotion.h"

#include <cmath>
#include <utility>

#include "client/core/board/GetTileDisplayPoint.h"
#include "client/core/board/ObjectView.h"
#include "client/views/board/CombatObjectContainer.h"
#include "client/views/board/CombatObjectDisplay.h"
#include "client/views/board/PieceActs.h"
#include "client/views/board/PieceFigure.h"
#include "rules/state/actions/ActionPlaybackEvent.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(ScreenFigureMotion)

namespace {

constexpr double SLIDE_SPEED = 5;  // tiles a second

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

void ScreenFigureMotion::beginWalk(const Piece& piece) {
    objects_->loop(piece->id(), figures_->animationOf(piece, "walk"));
}

void ScreenFigureMotion::endWalk(const Piece& piece) {
    arrive(piece->id());  // if the board has stopped it on the way
    const auto figure = objects_->find(piece->id());
    if (figure && figure->animation() == figures_->animationOf(piece, "walk").key)
        figure->loopDefault();
}

void ScreenFigureMotion::step(const Piece& piece, Tile to, double seconds, Done done) {
    sounds_->playStep(piece);
    move(piece, to, seconds, platform::Ease::LINEAR, std::move(done));
}

void ScreenFigureMotion::slide(const Piece& piece, Tile to, Done done) {
    const auto figure = objects_->find(piece->id());
    if (!figure) return done();
    // Nobody slides of their own will.
    if (figure->animation() == "idle") objects_->play(piece->id(), {"", "hit"});
    const Tile goal = tiles_->flipTile(to);
    const double across = std::floor(figure->place().x) - goal.x;
    const double down = std::floor(figure->place().y) - goal.y;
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
    display_->preload(name, owner, std::move(done));
}

void ScreenFigureMotion::remakeForNewOwner(const Piece& piece, Done done) {
    display_->remakeForNewOwner(piece, std::move(done));
}

void ScreenFigureMotion::fadeIn(const Piece& piece) { display_->fadeIn(piece); }

void ScreenFigureMotion::fadeOut(const Piece& piece) {
    if (const auto container = display_->getContainer(piece)) container->setFadeOut();
}

}  // namespace quill
