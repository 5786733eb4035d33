/*
 * Gives pieces their sounds and small movements on the spot. PieceSounds finds a row of sounds by
 * the graphic of a piece, picks a name from it or falls back on a default, and passes it to play.
 * PieceGestures looks up the figure by the id of the piece and tweens or shakes its picture, doing
 * nothing when there is no figure. Moving the picture leaves the point of the figure on the board
 * as it is.
 */
#include "client/views/board/PieceActs.h"

#include <algorithm>

#include "client/core/board/ObjectView.h"
#include "client/core/board/WorldDisplay.h"
#include "client/core/looks/GraphicSourceStrategy.h"
#include "client/core/looks/ObjectSoundRepository.h"
#include "client/framework/display/ShakeObject.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "platform/data/Random.h"
#include "platform/display/Container.h"
#include "platform/tween/Tweener.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"
#include "rules/state/pieces/Unit.h"

namespace quill {

INJECTABLE(PieceGestures)
INJECTABLE(PieceSounds)

namespace {

// Of a piece without an animation of its own.
constexpr ShakeObject::Options PLAIN_SHAKE{.time = 0.7, .amount = 50, .horizontal = true};
constexpr ShakeObject::Options IMPACT_SHAKE{.time = 0.35, .amount = 10, .horizontal = true};

/// By how much a castle loses at once.
constexpr struct {
    // The least damage for which the row holds. Rows must stay sorted from heavy to light, since
    // flinch takes the first that fits.
    std::int32_t damage;
    double time;
    double amount;
} CASTLE_SHAKES[] = {{12, 0.5, 25}, {9, 0.4, 15}, {7, 0.3, 10}, {5, 0.3, 6}, {1, 0.3, 3}};

// A fighter leans into the blow, over a part of the way to whom it hits.
constexpr double LUNGE = 0.1;
constexpr double COUNTER_LUNGE = -0.06;  // the other one is close enough
// Negative parts lean away from the target.
constexpr double WIND_UP = -0.08;
constexpr double WIND_UP_TIME = 0.16;
constexpr double STRIKE_TIME = 0.08;
constexpr double HOLD_TIME = 0.08;
constexpr double BACK_TIME = 0.26;

}  // namespace

void PieceSounds::play(std::string_view sound) {
    // Empty names end here, so callers may pass on a field of a row without checking it.
    if (!sound.empty()) sound_->playInGameSound(std::string(sound));
}

void PieceSounds::playSummon(std::string_view unit) {
    const std::string look = graphics_->getByName(unit);
    const std::string& sound = rows_->getSoundData(look).summon;
    // The fallback is built from the name of the unit, not from its graphic: "archer" gives
    // "summon_archer".
    play(sound.empty() ? "summon_" + std::string(unit) : sound);
}

const ObjectSoundData& PieceSounds::of(const Piece& piece) const {
    return rows_->getSoundData(graphics_->getForInstance(piece));
}

void PieceSounds::playStep(const Piece& piece) {
    constexpr int FOOTSTEPS = 8;
    const std::string& sound = of(piece).move;
    // A piece with a move sound of its own gets no footstep from here; an empty field and the word
    // "FOOTSTEP" both ask for one.
    if (!sound.empty() && sound != "FOOTSTEP") return;
    // A draw of 0.5 gives 1 + 4 = 5. Draws from 0 up to but not including 1 give 1 to 8.
    const int which = 1 + static_cast<int>(random_->uniform() * FOOTSTEPS);
    play(SoundKey::FOOTSTEP + std::to_string(which));
}

void PieceSounds::playAttack(const Piece& piece) {
    const Unit* const unit = content_->unit(piece);
    // What stands with the unit comes first, then the row of its graphic, then a name made from
    // that of the piece.
    if (unit && !unit->sound_override.empty()) return play(unit->sound_override);
    const std::string& sound = of(piece).attackStart;
    play(sound.empty() ? "attack_" + piece->name() : sound);
}

void PieceSounds::playBlow(const CombatAnimationRequest& request) {
    constexpr std::int32_t ARMOURED = 8;  // health from which on blows sound of steel
    // No sound once the struck piece is gone from the match.
    if (!match_->getExistingCombatObject(request.struck->id())) return;
    const ObjectSoundData& sounds = of(request.striking);
    const bool isArmoured = content_->definition(request.struck).health >= ARMOURED;
    const bool counters = request.isCounterAttack;
    // Later choices replace earlier ones, and an empty field leaves the choice as it was. For a
    // counter-attack on a piece of health 10, meleeImpactCounterArmor wins if filled, then
    // meleeImpactCounter, then meleeImpactArmor, then meleeImpact.
    std::string sound = sounds.meleeImpact;
    if (isArmoured && !sounds.meleeImpactArmor.empty()) sound = sounds.meleeImpactArmor;
    if (counters && !sounds.meleeImpactCounter.empty()) sound = sounds.meleeImpactCounter;
    if (counters && isArmoured && !sounds.meleeImpactCounterArmor.empty()) {
        sound = sounds.meleeImpactCounterArmor;
    }
    play(sound);
}

void PieceGestures::lunge(const CombatAnimationRequest& request, double blow) {
    const Piece& piece = request.striking;
    const auto figure = objects_->find(piece->id());
    // A blow that lands sooner than the wind-up takes leaves no time for the movement.
    if (!figure || !figure->picture() || piece->isBuilding() || blow < WIND_UP_TIME) return;
    const platform::Point from = world_->feetOn(piece->tile());
    const platform::Point to = world_->feetOn(request.struck->tile());
    const auto lean = [&](double part, double seconds, double begin, platform::Ease ease) {
        tweener_->to(figure->picture(), seconds,
                     {{platform::X, (to.x - from.x) * part}, {platform::Y, (to.y - from.y) * part}},
                     {.ease = ease, .delay = std::max(begin, 0.0)});
    };
    // The three tweens are queued at once and kept apart by their delays. With a blow at 0.5 s,
    // the wind-up runs from 0.26 to 0.42, the strike from 0.42 to 0.5, and after the hold the
    // return from 0.58 to 0.84.
    lean(WIND_UP, WIND_UP_TIME, blow - STRIKE_TIME - WIND_UP_TIME, platform::Ease::SINE_OUT);
    lean(request.isCounterAttack ? COUNTER_LUNGE : LUNGE, STRIKE_TIME, blow - STRIKE_TIME,
         platform::Ease::QUAD_IN);
    // Part 0 brings the picture back to its own origin.
    lean(0, BACK_TIME, blow + HOLD_TIME, platform::Ease::SINE_IN_OUT);
}

void PieceGestures::flinch(const Piece& piece, std::int32_t damage) {
    const auto figure = objects_->find(piece->id());
    if (!figure || damage <= 0) return;
    if (piece->name() == "castle") {
        // Damage 10 misses the row of 12 and takes that of 9: 0.4 s, amount 15. The last row
        // starts at 1 and damage is above 0 here, so a row is found every time.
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
