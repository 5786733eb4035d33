/*
 * Moves the picture inside a figure to show blows given and taken, and shakes the whole board view
 * under heavy ones. The figure is looked up by the id of the piece at the time of the call, and a
 * missing one means that nothing happens. Leaning is timed backwards from the moment the blow
 * lands; shaking is left to ShakeObject.
 */
#include "client/views/board/PieceGestures.h"

#include <algorithm>

#include "client/core/board/ObjectView.h"
#include "client/core/board/WorldDisplay.h"
#include "client/framework/display/ShakeObject.h"
#include "platform/display/Container.h"
#include "platform/tween/Tweener.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(PieceGestures)

namespace {

// Of a piece without an animation of its own.
constexpr ShakeObject::Options PLAIN_SHAKE{.time = 0.7, .amount = 50, .horizontal = true};
constexpr ShakeObject::Options IMPACT_SHAKE{.time = 0.35, .amount = 10, .horizontal = true};

/// By how much a castle loses at once.
constexpr struct {
    // Lower bound of the row. The order from heavy to light matters, because the search stops at
    // the first match.
    std::int32_t damage;
    double time;
    double amount;
} CASTLE_SHAKES[] = {{12, 0.5, 25}, {9, 0.4, 15}, {7, 0.3, 10}, {5, 0.3, 6}, {1, 0.3, 3}};

// A fighter leans into the blow, over a part of the way to whom it hits.
constexpr double LUNGE = 0.1;
constexpr double COUNTER_LUNGE = -0.06;  // the other one is close enough
// With a target 100 to the right, the picture goes to -8 for the wind-up, then to 10 for the
// strike, or to -6 when striking back.
constexpr double WIND_UP = -0.08;
constexpr double WIND_UP_TIME = 0.16;
constexpr double STRIKE_TIME = 0.08;
constexpr double HOLD_TIME = 0.08;
constexpr double BACK_TIME = 0.26;

}  // namespace

void PieceGestures::lunge(const CombatAnimationRequest& request, double blow) {
    const Piece& piece = request.striking;
    const auto figure = objects_->find(piece->id());
    // Buildings don't lean, nor does anyone whose blow lands before a wind-up could be over.
    if (!figure || !figure->picture() || piece->isBuilding() || blow < WIND_UP_TIME) return;
    const platform::Point from = world_->feetOn(piece->tile());
    const platform::Point to = world_->feetOn(request.struck->tile());
    const auto lean = [&](double part, double seconds, double begin, platform::Ease ease) {
        tweener_->to(figure->picture(), seconds,
                     {{platform::X, (to.x - from.x) * part}, {platform::Y, (to.y - from.y) * part}},
                     {.ease = ease, .delay = std::max(begin, 0.0)});
    };
    // Start times count back from the blow. At 0.3 s, the wind-up starts at 0.06, the strike at
    // 0.22, and the return at 0.38, ending at 0.64. Where the first start would fall below 0, as
    // with a blow at 0.2, lean begins at once.
    lean(WIND_UP, WIND_UP_TIME, blow - STRIKE_TIME - WIND_UP_TIME, platform::Ease::SINE_OUT);
    lean(request.isCounterAttack ? COUNTER_LUNGE : LUNGE, STRIKE_TIME, blow - STRIKE_TIME,
         platform::Ease::QUAD_IN);
    lean(0, BACK_TIME, blow + HOLD_TIME, platform::Ease::SINE_IN_OUT);
}

void PieceGestures::flinch(const Piece& piece, std::int32_t damage) {
    const auto figure = objects_->find(piece->id());
    if (!figure || damage <= 0) return;
    if (piece->name() == "castle") {
        // Damage 6 passes over 12, 9 and 7 and stops at 5: 0.3 s, amount 6. The check for damage
        // above 0 guarantees a match, as the last row begins at 1; without it, row could point
        // past the table.
        const auto row = std::ranges::find_if(
            CASTLE_SHAKES, [&](const auto& shake) { return damage >= shake.damage; });
        return shake_->shake(figure->picture(), {.time = row->time, .amount = row->amount});
    }
    // Who is striking back doesn't stop for it.
    if (figure->animation() == "idle") objects_->play(piece->id(), {"", "hit"});
}

void PieceGestures::shake(const Piece& piece) {
    if (const auto figure = objects_->find(piece->id())) {
        shake_->shake(figure->picture(), PLAIN_SHAKE);
    }
}

void PieceGestures::shakeBoard() { shake_->shake(world_->view(), IMPACT_SHAKE); }

}  // namespace quill
