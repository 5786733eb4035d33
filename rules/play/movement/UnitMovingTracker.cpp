/*
 * Keeps a record of each walk under way and has the figures show it tile by tile. begin() hands
 * the caller the only strong pointer the tracker makes, and walks_ merely watches it, so a walk
 * that its chain lets go of stops counting by itself. When the playback is cancelled, hurry()
 * finishes the current step of each walk and makes the later ones take no time.
 */
#include "rules/play/movement/UnitMovingTracker.h"

#include <algorithm>

#include "rules/play/effects/AttributeProvider.h"
#include "rules/play/show/FigureMotion.h"
#include "rules/state/actions/ActionPlaybackEvent.h"

namespace quill {

INJECTABLE(UnitMovingTracker)

namespace {

/// A unit that walks as far as it can takes this long, however far that is.
constexpr double SECONDS_FOR_ALL = 0.6;

}  // namespace

void UnitMovingTracker::postConstruct() {
    listen(ActionPlaybackEvent::CANCEL, &UnitMovingTracker::hurry);
}

UnitMovingTracker::WalkPtr UnitMovingTracker::begin(const Piece& piece, double speed) {
    const auto walk = std::make_shared<Walk>(Walk{.piece = piece, .speed = speed, .step = {}});
    walks_.push_back(walk);
    figures_->beginWalk(piece);
    return walk;
}

Chain<> UnitMovingTracker::step(WalkPtr walk, Tile tile) {
    co_await answered([&](Done done) {
        // Shared so that the figure and hurry() can both finish the step; the walk holds it
        // weakly, so the figure's callback is what keeps it alive.
        const auto step = std::make_shared<Done>(std::move(done));
        walk->step = step;
        figures_->step(walk->piece, tile, secondsForStep(*walk), [step] { (*step)(); });
    });
}

double UnitMovingTracker::secondsForStep(const Walk& walk) const {
    if (walk.isHurried || !figures_->hasFigure(walk.piece)) return 0;
    // The board can slow a unit to nothing while it walks.
    const std::int32_t movement = std::max(1, attributes_->movement(walk.piece));
    // With a movement of 3 and a speed of 1 a tile takes 0.2 seconds, at double speed 0.1.
    return SECONDS_FOR_ALL / movement / walk.speed;
}

void UnitMovingTracker::end(const Piece& piece) {
    // Walks whose chain is gone are swept out on the same occasion.
    std::erase_if(walks_, [&](const auto& entry) {
        const WalkPtr walk = entry.lock();
        return !walk || walk->piece == piece;
    });
    figures_->endWalk(piece);
}

bool UnitMovingTracker::isMoving(const Piece& piece) const {
    return std::ranges::any_of(walks_, [&](const auto& entry) {
        const WalkPtr walk = entry.lock();
        return walk && walk->piece == piece;
    });
}

void UnitMovingTracker::hurry() {
    // Goes through a copy, because a step that finishes here can resume its chain, which may begin
    // or end walks and so change walks_.
    for (const auto& entry : std::vector(walks_)) {
        const WalkPtr walk = entry.lock();
        if (!walk) continue;
        // Set before the step is finished, since the resumed chain may ask for its next step at
        // once.
        walk->isHurried = true;
        if (const auto step = walk->step.lock()) (*step)();
    }
}

}  // namespace quill
