/*
 * Registers the plain defaults for the rules' surroundings for injection, so that a match can run
 * without a screen, an account or a server.
 */
#include "base/ClassInfo.h"
#include "rules/state/outside/EndTurnExchange.h"
#include "rules/state/outside/GameScreen.h"
#include "rules/state/outside/GameTexts.h"
#include "rules/state/outside/RuleSwitches.h"
#include "rules/state/outside/Seat.h"
#include "rules/state/outside/TutorialMemory.h"

namespace quill {

INJECTABLE(EndTurnExchange)
INJECTABLE(GameScreen)
INJECTABLE(GameTexts)
INJECTABLE(RuleSwitches)
INJECTABLE(Seat)
INJECTABLE(TutorialMemory)

}  // namespace quill
