/*
 * Makes six classes that the rules use from outside injectable, so that others can get them by
 * their type.
 */
#include "base/ClassInfo.h"
#include "rules/outside/EndTurnExchange.h"
#include "rules/outside/GameScreen.h"
#include "rules/outside/GameTexts.h"
#include "rules/outside/RuleSwitches.h"
#include "rules/outside/Seat.h"
#include "rules/outside/TutorialMemory.h"

namespace quill {

INJECTABLE(EndTurnExchange)
INJECTABLE(GameScreen)
INJECTABLE(GameTexts)
INJECTABLE(RuleSwitches)
INJECTABLE(Seat)
INJECTABLE(TutorialMemory)

}  // namespace quill
