/*
 * Runs the drawing step of a turn as one chain: cards first, then the strike of sudden death, then
 * the opening text of a puzzle. If there is a victor already, the step is skipped whole. The
 * number of cards is the sum of the usual draw, the cards bought with draw points and the bonus of
 * sudden death.
 */
#include "core/game/gameplay/spells/draw/BeginTurnDraw.h"

#include <algorithm>

#include "core/game/config/GameConfig.h"
#include "core/game/gameplay/actions/PlayerGameControlsEvent.h"
#include "core/game/gameplay/effects/PlayerEffectsProvider.h"
#include "core/game/gameplay/spells/PlayerSpells.h"
#include "core/game/gameplay/spells/draw/AdjustDrawCount.h"
#include "core/game/gameplay/spells/draw/DrawCards.h"
#include "core/game/gameplay/spells/draw/DrawCardsFromCount.h"
#include "core/game/gameplay/turns/SuddenDeath.h"
#include "core/game/gameplay/turns/VictoryManager.h"
#include "core/game/match/Match.h"
#include "core/game/match/MatchData.h"
#include "core/game/match/MatchModel.h"
#include "core/game/nux/IsTutorialStrategy.h"
#include "core/game/nux/NuxModel.h"
#include "core/game/outside/GameTexts.h"
#include "platform/data/Numbers.h"

namespace client {

INJECTABLE(BeginTurnDraw)

Chain<ActionEnd> BeginTurnDraw::execute(Action action) {
    if (!victory_->checkForVictor().empty()) co_return ActionEnd::SKIPPED;
    co_await draw(action);
    co_await suddenDeath_->strike(action);
    co_await introducePuzzle();
    co_return ActionEnd::COMPLETE;
}

Chain<> BeginTurnDraw::draw(Action action) {
    const PlayerSpells* hand = match_->getPlayerSpells(match_->currentTurn());
    // Leaves before the points are touched, so a hand with noDraw neither gains nor spends them.
    if (hand && hand->noDraw) co_return;
    const std::string& owner = action->owner;
    // Comes before takeCards, so that points from drawCard effects count in this same turn.
    adjust_->execute(owner, platform::toInt32(effects_->get(owner, "drawCard")));
    // A card that comes in place of the usual ones.
    const auto given = effects_->getEffectsWithStringValues(owner, "replaceDraw");
    const std::int32_t usual =
        given.empty() ? config_->getNumber("spellsDrawnPerTurn", match_->currentVersion()) : 0;
    // A replacement cancels only the usual share: with 1 usual, 2 from points and no bonus the
    // count is 3, but 2 beside the replacing card.
    const std::int32_t count = usual + points_->takeCards(owner) + suddenDeath_->bonusCards();
    if (!given.empty()) {
        // Of several replacements the smallest string wins, so their order in the list does not
        // matter.
        co_await draw_->draw(owner, action, count, {std::ranges::min(given)});
        co_return;
    }
    // One card per call, each awaited before the next is drawn.
    for (std::int32_t i = 0; i < count; ++i) co_await draw_->draw(owner, action, 1);
}

Chain<> BeginTurnDraw::introducePuzzle() {
    // The match data is read last, only for a puzzle whose text has not been shown.
    if (match_->introShown || !tutorial_->isPuzzleMatch() || match_->matchData()->turnCount != 0) {
        co_return;
    }
    // Set before the pause, so that a second call during the wait returns at once.
    match_->introShown = true;
    // A count of 1 still gets the first text; from 2 on it is the one for another try.
    const bool isRepeated = nux_->getAttemptCount(match_->current()->scenario) > 1;
    const char* text = isRepeated ? "nux.puzzleChallenge.tryAgain" : "nux.puzzleChallenge";
    send(CENTER_FLYUP, {.text = texts_->get(text), .style = "intro"});
    co_await Pause{1.5};
}

}  // namespace client
