/*
 * Declares six classes injectable in one place, so that the rules can get them through Inject
 * members, as ReplayStrategy and others are got.
 */
#include "core/game/outside/EndTurnExchange.h"
#include "core/game/outside/GameScreen.h"
#include "core/game/outside/GameTexts.h"
#include "core/game/outside/RuleSwitches.h"
#include "core/game/outside/Seat.h"
#include "core/game/outside/TutorialMemory.h"
#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(EndTurnExchange)
INJECTABLE(GameScreen)
INJECTABLE(GameTexts)
INJECTABLE(RuleSwitches)
INJECTABLE(Seat)
INJECTABLE(TutorialMemory)

}  // namespace client
