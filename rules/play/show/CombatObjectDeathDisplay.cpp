/*
 * Starts the death animations of all the pieces together and, while they run, announces the moment
 * at which each changes to its dead looks. Both chains end only when the animations are over too.
 * A piece that fades out gets no animation here, and its fade isn't waited for.
 */
#include "rules/play/show/CombatObjectDeathDisplay.h"

#include <algorithm>
#include <string>

#include "rules/play/show/CombatAnimator.h"
#include "rules/play/show/FigureMotion.h"
#include "rules/state/pieces/CombatObjectEvent.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(CombatObjectDeathDisplay)

namespace {

// How long after its death begins a piece changes to its dead looks.
constexpr double DEATH_TIME = 0.26;
constexpr double CASTLE_DEATH_TIME = 0.1;

bool isCastle(const Piece& piece) { return piece->name() == "castle"; }

}  // namespace

Chain<> CombatObjectDeathDisplay::showMultiDisplay(Pieces dead, DamageDisplayOptions options,
                                                   std::function<void()> mustUpdateDisplay) {
    if (dead.empty() && mustUpdateDisplay) mustUpdateDisplay();
    Together animations;
    for (const Piece& piece : dead) {
        if (options.fadeOut) {
            figures_->fadeOut(piece);
        } else {
            showDeath(piece, animations.add());
        }
    }
    // Castles change earlier than other pieces, and the loop below can only wait forward in time,
    // so they must come first.
    std::ranges::stable_partition(dead, isCastle);
    double passed = 0;
    for (const Piece& piece : dead) {
        const double time = isCastle(piece) ? CASTLE_DEATH_TIME : DEATH_TIME;
        // Waits only for what is left since the last change. For a castle and two units that is
        // 0.1 seconds, then 0.26 - 0.1 = 0.16, then nothing, so both units change together.
        if (time > passed) co_await animator_->moment(time - std::exchange(passed, time));
        if (mustUpdateDisplay) mustUpdateDisplay();
        send(CombatObjectEvent::DEATH_STATE_UPDATED, piece);
    }
    co_await animations.over();
}

Chain<> CombatObjectDeathDisplay::onSurrender(Piece castle) {
    Together animation;
    showDeath(castle, animation.add());
    co_await animator_->moment(CASTLE_DEATH_TIME);
    send(CombatObjectEvent::DEATH_STATE_UPDATED, castle);
    co_await animation.over();
}

void CombatObjectDeathDisplay::showDeath(const Piece& piece, Done done) {
    const std::string name = piece->isBuilding() ? "building-death" : "unit-death";
    animator_->playAnimation({.sheet = "spells-essential", .asset = name, .sound = name},
                             {piece->tile()}, std::move(done));
}

}  // namespace quill
