/*
 * Plays strikes out on the board: first the blow with its animation and drag, then the impact with
 * pushes and damage displays. StrikeDisplay::blow() handles one strike, while impact() takes all
 * strikes of one moment. KnockbackFromAttack and AttackDrag decide who moves and in which
 * direction, by content and effects, and hand each move to PushPiece.
 */
#include "rules/play/combat/StrikeDisplay.h"

#include <string_view>

#include "platform/data/Numbers.h"
#include "rules/play/combat/DamageDisplay.h"
#include "rules/play/effects/AttackPriority.h"
#include "rules/play/effects/EffectsProvider.h"
#include "rules/play/show/CombatAnimator.h"
#include "rules/play/show/FigureMotion.h"
#include "rules/play/specials/AttackLine.h"
#include "rules/play/specials/PushPiece.h"
#include "rules/state/actions/IAction.h"
#include "rules/state/map/Tile.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"
#include "rules/state/pieces/Piece.h"
#include "rules/state/pieces/Unit.h"

namespace quill {

/// Some strikes push everybody whom they hit away from the attacker.
class KnockbackFromAttack {
public:
    void execute(const Strike& strike);

private:
    void knockBack(const Strike& strike, std::int32_t tiles);
    void doThunder(const Strike& strike);
    /// Whom the strike can push, those first who stand farthest in its direction.
    Pieces findTargets(const Strike& strike, bool withBuildings) const;

    void showExplosion(const Strike& strike);
    Chain<> showThunder(Strike strike);
    void play(std::string_view animation, const TileList& tiles, bool isFoil = false);
    double effect(const Strike& strike, std::string_view kind) const;
    bool isOn(std::string_view rule) const;

    Inject<CombatAnimator> animator_;
    Inject<EffectsProvider> effects_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
    Inject<AttackPriority> priority_;
    Inject<PushPiece> push_;
};

INJECTABLE(KnockbackFromAttack)

void KnockbackFromAttack::execute(const Strike& strike) {
    if (strike.isCounterAttack && !isOn("abilityOnCounter")) return;
    // Under this rule a first striker gets no explosion or thunder either, since the return comes
    // before both.
    if (isOn("knockbackFirstStrikeExclude") && priority_->isFirstStrike(strike.striking)) return;
    if (isOn("explosiveAnim")) showExplosion(strike);
    // Thunder takes the place of the ordinary knockback: with thunder tiles present, the
    // "knockback" effect isn't even read.
    if (!strike.damage->thunderstrikeTiles1.empty()) return doThunder(strike);
    const double tiles = effect(strike, "knockback");
    // The sign is dropped, so past the check -2 and 2 both push by two tiles.
    if (platform::isOn(tiles)) knockBack(strike, std::abs(platform::toInt32(tiles)));
}

void KnockbackFromAttack::knockBack(const Strike& strike, std::int32_t tiles) {
    for (const Piece& piece : findTargets(strike, isOn("knockbackBuildings"))) {
        // An attacker that hurt itself is pushed back from its target.
        const Piece& from = piece == strike.striking ? strike.struck : strike.striking;
        // The direction is taken anew for each piece, from the striker to where that piece stands,
        // so pieces hit by one strike may fly different ways.
        push_->execute(piece, AttackLine::toward(from->tile(), piece->tile()), tiles);
    }
}

void KnockbackFromAttack::doThunder(const Strike& strike) {
    // Nothing here waits for the animation, so the pushes don't hold back for its second wave.
    match_->run(showThunder(strike));
    // One step serves all: everybody goes a single tile the way the strike went, wherever they
    // stand around the target. Taking it before the loop keeps the pushes from changing it.
    const Tile step = AttackLine::toward(strike.striking->tile(), strike.struck->tile());
    for (const Piece& piece : findTargets(strike, false)) push_->execute(piece, step, 1);
}

Pieces KnockbackFromAttack::findTargets(const Strike& strike, bool withBuildings) const {
    Pieces targets = strike.damage->pieces();
    // Castles stay put even where the rule lets buildings be pushed.
    std::erase_if(targets, [&](const Piece& piece) {
        return (piece->isBuilding() && !withBuildings) || piece->name() == "castle" ||
               effects_->has(piece, "knockback_immune");
    });
    // Each leaves its tile to the one behind it.
    const Tile step = AttackLine::toward(strike.striking->tile(), strike.struck->tile());
    std::ranges::stable_sort(targets, {}, [&](const Piece& piece) {
        // The distance along the push direction, negated below so that the farthest sorts first.
        // With step (1, 0), pieces at x = 5 and x = 6 get keys -5 and -6, so the one at 6 moves
        // first. With step (-1, 0), x = 2 gets key 2 and goes before x = 3. Ties are settled by
        // the other coordinate, which keeps the order independent of that in the damage group.
        const std::int32_t along = piece->x() * step.x + piece->y() * step.y;
        return std::tuple(-along, step.x ? piece->y() : piece->x());
    });
    return targets;
}

void KnockbackFromAttack::showExplosion(const Strike& strike) {
    if (platform::isOn(effect(strike, "explosive_flat"))) {
        play("fire-3x3", {strike.struck->tile()}, strike.striking->isFoil);
    }
    // Spirit links show with or without an explosion, though only when execute() finds
    // "explosiveAnim" on.
    if (!strike.damage->spiritLinkTiles.empty()) {
        play("spirit_link", strike.damage->spiritLinkTiles);
    }
}

// Takes the strike by value, because the coroutine resumes after its pause, when a reference from
// the caller might no longer hold.
Chain<> KnockbackFromAttack::showThunder(Strike strike) {
    const bool isFoil = strike.striking->isFoil;
    play("thunderstrike", strike.damage->thunderstrikeTiles1, isFoil);
    co_await animator_->moment(0.2);
    play("thunderstrike", strike.damage->thunderstrikeTiles2, isFoil);
}

void KnockbackFromAttack::play(std::string_view animation, const TileList& tiles, bool isFoil) {
    animator_->playAnimation({.name = std::string(animation), .isFoil = isFoil}, tiles, {});
}

double KnockbackFromAttack::effect(const Strike& strike, std::string_view kind) const {
    return effects_->getEffects(strike.striking, kind, EffectFilter::NO_AURA);
}

bool KnockbackFromAttack::isOn(std::string_view rule) const { return content_->flag(rule); }

/// Some attackers pull their target one tile closer.
class AttackDrag {
public:
    bool willDrag(const Piece& attacker, const Piece& target) const;
    Chain<> execute(Piece attacker, Piece target);

private:
    Inject<CombatAnimator> animator_;
    Inject<EffectsProvider> effects_;
    Inject<MatchContent> content_;
    Inject<PushPiece> push_;
};

INJECTABLE(AttackDrag)

bool AttackDrag::willDrag(const Piece& attacker, const Piece& target) const {
    const Unit* definition = content_->unit(attacker);
    // An attacker without a unit definition never drags, and immunity to knockback protects the
    // target from being pulled too.
    return definition && definition->drag > 0 &&
           !(effects_->getEffects(target, "knockback_immune", EffectFilter::BASIC) > 0);
}

Chain<> AttackDrag::execute(Piece attacker, Piece target) {
    if (!willDrag(attacker, target)) co_return;
    // The definition's drag is both the switch and the delay in milliseconds: 400 waits 0.4
    // seconds before the pull. willDrag() has already ruled out a null definition.
    const double seconds = content_->unit(attacker)->drag / 1000.0;
    co_await animator_->moment(seconds);
    // Both tiles are read after the wait, so the pull follows where the two stand by then.
    push_->execute(target, AttackLine::pull(target->tile(), attacker->tile()), 1);
}

INJECTABLE(StrikeDisplay)

Chain<> StrikeDisplay::blow(Strike strike) {
    Together impact;
    if (figures_->hasFigure(strike.striking)) animator_->attackAnimation(strike, {}, impact.add());
    // The attack animation is already under way during the drag, so the blow ends when both are
    // done. A counterattack never drags.
    if (!strike.isCounterAttack) co_await drag_->execute(strike.striking, strike.struck);
    co_await impact.over();
}

Chain<> StrikeDisplay::impact(std::vector<Strike> strikes) {
    // The pushes of all strikes are ordered before the first damage display starts; the displays
    // then run side by side, and the impact ends with the last of them.
    for (const Strike& strike : strikes) knockback_->execute(strike);
    Together displays;
    for (const Strike& strike : strikes) {
        match_->run(damage_->execute(strike.damage), displays.add());
    }
    co_await displays.over();
}

}  // namespace quill
