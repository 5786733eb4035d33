/*
 * Carries out the commands that a touch produced, in their order: it sends events, queues actions
 * and has refusals told to the player. The result tells the caller whether the list held an
 * action. An action that the lesson forbids is queued all the same, but it ends the run, so the
 * commands after it are dropped.
 */
#include "client/core/controls/BoardCommands.h"

#include <algorithm>

#include "client/core/controls/SayRefusal.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "rules/play/tutorial/NuxRestrict.h"
#include "rules/state/actions/ActionEvent.h"
#include "rules/state/actions/SpellAction.h"

namespace quill {

INJECTABLE(RunBoardCommands)

bool holdsAction(const BoardCommands& commands) {
    return std::ranges::any_of(
        commands, [](const auto& command) { return std::holds_alternative<Action>(command); });
}

bool RunBoardCommands::execute(const BoardCommands& commands) {
    for (const auto& command : commands) {
        if (const auto* const event = std::get_if<const Event<>*>(&command)) send(**event);
        if (const auto* const action = std::get_if<Action>(&command)) {
            // Asked before queue(), because queuing can move the lesson on and change the answer.
            const bool isForbidden = lesson_->forbids(*action);  // it may go on with the order
            queue(*action);
            // Whoever is to do something else stays selected for it.
            if (isForbidden) return true;
        }
        if (const auto* const refused = std::get_if<RefusedOrder>(&command)) {
            say_->execute(refused->refusal, refused->actor, refused->target);
        }
    }
    // An empty list, or one with just events and refusals, gives false.
    return holdsAction(commands);
}

void RunBoardCommands::queue(const Action& action) {
    if (std::dynamic_pointer_cast<SpellAction>(action))
        sound_->playSound(SoundKey::CLICK_CARD_REVERSE);
    send(ActionEvent::QUEUE, action);
}

}  // namespace quill
