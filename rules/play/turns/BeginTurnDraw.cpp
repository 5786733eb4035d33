/*
 * Gives the player their cards at the start of a turn, then lets sudden death have its say and
 * greets the player of a puzzle. The three are awaited one after another, so the cards are in hand
 * before a castle is struck and the puzzle's text comes last. How many cards there are depends on
 * match settings, on effects on the player's castle and on sudden death. A match that already has
 * a victor skips it all.
 */
#include <algorithm>
#include <cstdint>
#include <string>

#include "base/BusListener.h"
#include "base/Chain.h"
#include "base/Injector.h"
#include "platform/data/Numbers.h"
#include "rules/play/effects/PlayerEffectsProvider.h"
#include "rules/play/hand/DrawCards.h"
#include "rules/play/hand/DrawCardsFromCount.h"
#include "rules/play/show/PlayerGameControlsEvent.h"
#include "rules/play/turns/SuddenDeath.h"
#include "rules/play/turns/VictoryManager.h"
#include "rules/play/tutorial/NuxModel.h"
#include "rules/state/actions/ActionEnd.h"
#include "rules/state/actions/IAction.h"
#include "rules/state/actions/TurnActions.h"
#include "rules/state/cards/PlayerSpells.h"
#include "rules/state/match/IsTutorialStrategy.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/outside/GameTexts.h"

namespace quill {

/// Says at its begin that a puzzle is one.
class PuzzleIntro : public BusListener {
public:
    Chain<> introduce();

private:
    Inject<GameTexts> texts_;
    Inject<IsTutorialStrategy> tutorial_;
    Inject<MatchModel> match_;
    Inject<NuxModel> nux_;
};

/// The turn's sixth step: the player draws, and in a long match both castles suffer.
class BeginTurnDraw : public BusListener {
public:
    Chain<ActionEnd> execute(Action action);

private:
    Chain<> draw(Action action);

    Inject<DrawCards> draw_;
    Inject<DrawCardsFromCount> points_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
    Inject<PlayerEffectsProvider> effects_;
    Inject<PuzzleIntro> puzzle_;
    Inject<SuddenDeath> suddenDeath_;
    Inject<VictoryManager> victory_;
};

INJECTABLE(BeginTurnDraw)

template <>
Chain<ActionEnd> carryOut<BeginTurnDrawAction>(Injector& injector, const Action& action) {
    return injector.get<BeginTurnDraw>().execute(action);
}
INJECTABLE(PuzzleIntro)

Chain<ActionEnd> BeginTurnDraw::execute(Action action) {
    if (!victory_->checkForVictor().empty()) co_return ActionEnd::SKIPPED;
    co_await draw(action);
    co_await suddenDeath_->strike();
    co_await puzzle_->introduce();
    co_return ActionEnd::COMPLETE;
}

Chain<> BeginTurnDraw::draw(Action action) {
    const PlayerSpells* hand = match_->getPlayerSpells(match_->currentTurn());
    // A hand that may not draw ends this method alone: execute still goes on to sudden death and
    // the puzzle's text.
    if (hand && hand->noDraw) co_return;
    const std::string& owner = action->owner;
    const auto points = platform::toInt32(effects_->get(owner, "drawCard"));
    // A card that comes in place of the usual ones.
    const auto given = effects_->getEffectsWithStringValues(owner, "replaceDraw");
    // A replacement sets the usual number to 0 but leaves the extras. With 1 usual card, 1 from
    // points and 2 from sudden death the count is 4, and with a replacement it is 3.
    const std::int32_t usual = given.empty() ? content_->number("spellsDrawnPerTurn") : 0;
    const std::int32_t count =
        usual + points_->takeCards(owner, points) + suddenDeath_->bonusCards();
    if (!given.empty()) {
        // Several effects may each name a replacement, and the least of them wins, whatever their
        // order. Taking the minimum needs a list that is not empty, which the check above ensures.
        co_await draw_->draw(owner, action, count, {std::ranges::min(given)});
        co_return;
    }
    // Cards are drawn one by one, each awaited, so that a draw has ended before the next begins.
    for (std::int32_t i = 0; i < count; ++i) co_await draw_->draw(owner, action, 1);
}

Chain<> PuzzleIntro::introduce() {
    if (!tutorial_->isPuzzleMatch() || match_->matchData()->turnCount != 0) co_return;
    // The attempt under way is counted too: a count of 1 is the first try, and from 2 on the text
    // is the one for trying again.
    const bool isRepeated = nux_->getAttemptCount(match_->current()->scenario) > 1;
    const char* text = isRepeated ? "nux.puzzleChallenge.tryAgain" : "nux.puzzleChallenge";
    send(CENTER_FLYUP, {.text = texts_->get(text), .style = "intro"});
    co_await Pause{1.5};
}

}  // namespace quill
