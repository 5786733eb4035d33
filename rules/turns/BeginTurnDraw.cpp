#include "rules/turns/BeginTurnDraw.h"

#include <algorithm>

#include "platform/data/Numbers.h"
#include "rules/content/GameConfig.h"
#include "rules/effects/PlayerEffectsProvider.h"
#include "rules/hand/AdjustDrawCount.h"
#include "rules/hand/DrawCards.h"
#include "rules/hand/DrawCardsFromCount.h"
#include "rules/hand/PlayerSpells.h"
#include "rules/match/Match.h"
#include "rules/match/MatchData.h"
#include "rules/match/MatchModel.h"
#include "rules/outside/GameTexts.h"
#include "rules/show/PlayerGameControlsEvent.h"
#include "rules/turns/SuddenDeath.h"
#include "rules/turns/VictoryManager.h"
#include "rules/tutorial/IsTutorialStrategy.h"
#include "rules/tutorial/NuxModel.h"

namespace quill {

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
    if (hand && hand->noDraw) co_return;
    const std::string& owner = action->owner;
    adjust_->execute(owner, platform::toInt32(effects_->get(owner, "drawCard")));
    // A card that comes in place of the usual ones.
    const auto given = effects_->getEffectsWithStringValues(owner, "replaceDraw");
    const std::int32_t usual =
        given.empty() ? config_->getNumber("spellsDrawnPerTurn", match_->currentVersion()) : 0;
    const std::int32_t count = usual + points_->takeCards(owner) + suddenDeath_->bonusCards();
    if (!given.empty()) {
        co_await draw_->draw(owner, action, count, {std::ranges::min(given)});
        co_return;
    }
    for (std::int32_t i = 0; i < count; ++i) co_await draw_->draw(owner, action, 1);
}

Chain<> BeginTurnDraw::introducePuzzle() {
    if (match_->introShown || !tutorial_->isPuzzleMatch() || match_->matchData()->turnCount != 0) {
        co_return;
    }
    match_->introShown = true;
    const bool isRepeated = nux_->getAttemptCount(match_->current()->scenario) > 1;
    const char* text = isRepeated ? "nux.puzzleChallenge.tryAgain" : "nux.puzzleChallenge";
    send(CENTER_FLYUP, {.text = texts_->get(text), .style = "intro"});
    co_await Pause{1.5};
}

}  // namespace quill
