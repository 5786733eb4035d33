/*
 * Wears down both castles once a match has gone on for a set number of turns. Everything hangs on
 * turnsLeft, which is worked out from the settings and the turn count, so no state is kept here.
 * Before the limit strike can do no more than warn. From the limit on it damages both castles by
 * the same amount and plays the fall of those that die.
 */
#include "rules/play/turns/SuddenDeath.h"

#include "rules/play/combat/DealDamage.h"
#include "rules/play/show/CombatAnimator.h"
#include "rules/play/show/CombatObjectDeathDisplay.h"
#include "rules/play/show/MatchSounds.h"
#include "rules/play/show/PlayerGameControlsEvent.h"
#include "rules/state/match/GetMainBase.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/outside/GameTexts.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(SuddenDeath)

std::int32_t SuddenDeath::turnsLeft() const {
    // With a limit of 20, turn count 20 gives 1, 21 gives 0 and 22 gives -1. Sudden death is in
    // force from 0 downwards.
    return content_->number("newSuddenDeath_turns") - match_->matchData()->turnCount + 1;
}

bool SuddenDeath::isInForce() const { return content_->flag("newSuddenDeath") && turnsLeft() <= 0; }

std::int32_t SuddenDeath::bonusCards() const {
    return isInForce() ? content_->number("newSuddenDeath_bonusDraw") : 0;
}

Chain<> SuddenDeath::strike() {
    if (!isInForce()) {
        co_await warn();
        co_return;
    }
    co_await announce();
    const Piece castle1 = mainBase_->findByOwner(match_->current()->player1);
    const Piece castle2 = mainBase_->findByOwner(match_->current()->player2);
    // Damage set to 0 leaves the announcement and the bonus cards in force. If either castle is
    // missing, neither is struck.
    if (content_->number("newSuddenDeath_damage") == 0 || !castle1 || !castle2) co_return;
    co_await damage(castle1, castle2);
    co_await showFall(castle1, castle2);
}

Chain<> SuddenDeath::warn() {
    const std::int32_t warning = content_->number("remainingTurnsDisplayTurns");
    const bool isOn = content_->flag("newSuddenDeath");
    // The setting is compared with the turn count and not with the turns left. Set to 15 with a
    // limit of 20, it warns at turn count 15 and speaks of 6 turns. A setting of 0 turns the
    // warning off.
    if (!isOn || warning == 0 || warning != match_->matchData()->turnCount) co_return;
    send(CENTER_FLYUP,
         {.text = texts_->get("game.turnsAlert", {std::to_string(turnsLeft())}), .style = "fade"});
    co_await Pause{1.5};
}

Chain<> SuddenDeath::announce() {
    // At exactly 0 it has just begun. Later turns are negative and strike without a word.
    if (turnsLeft() < 0) co_return;
    send(CENTER_FLYUP, {.text = texts_->get("game.sdAlert")});
    co_await Pause{1.5};
}

Chain<> SuddenDeath::damage(Piece castle1, Piece castle2) {
    const std::int32_t amount = content_->number("newSuddenDeath_damage");
    const auto group = std::make_shared<DamageGroup>();
    group->add(castle1, amount);
    group->add(castle2, amount);
    sounds_->play("dot_damage");
    animator_->playAnimation({.name = "explode-1x1"}, {castle1->tile(), castle2->tile()}, {});
    co_await Pause{0.5};
    co_await animator_->numbers(group, "damage");
    // Health is taken after the numbers were shown, and from both castles before strike looks at
    // who fell. Neither gets ahead of the other.
    damage_->execute(castle1, amount);
    damage_->execute(castle2, amount);
}

Chain<> SuddenDeath::showFall(Piece castle1, Piece castle2) {
    // When both fall, they fall together.
    if (castle1->isDead() && castle2->isDead()) match_->run(death_->onSurrender(castle1));
    // If both fell, the first castle's fall is already running unawaited, and this branch waits
    // for the second one's.
    if (castle2->isDead()) {
        co_await death_->onSurrender(castle2);
    } else if (castle1->isDead()) {
        co_await death_->onSurrender(castle1);
    }
}

}  // namespace quill
