#include "client/core/controls/SayRefusal.h"

#include <algorithm>

#include "rules/play/show/PlayerGameControlsEvent.h"
#include "rules/state/actions/BoardActions.h"
#include "rules/state/match/ActionQueueEvent.h"
#include "rules/state/match/IsTutorialStrategy.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/outside/GameScreen.h"
#include "rules/state/outside/GameTexts.h"

namespace quill {

INJECTABLE(SayRefusal)

namespace {

enum class Over { NOBODY, ACTOR, TARGET };

constexpr struct {
    Refusal refusal;
    const char* key;
    Over over;
} WORDS[] = {
    {Refusal::CANT_ATTACK, "combatError.zeroAttack", Over::ACTOR},
    {Refusal::HELPS_FRIENDS_ONLY, "combatError.cannotAttack", Over::ACTOR},
    {Refusal::JUST_ARRIVED, "combatError.summoningSickness", Over::TARGET},
    {Refusal::FROZEN, "combatError.frozen", Over::ACTOR},
    {Refusal::HAS_ATTACKED, "combatError.alreadyAttacked", Over::ACTOR},
    {Refusal::HAS_HELPED, "combatError.alreadyHealed", Over::ACTOR},
    {Refusal::BLOCKED, "combatError.blocked", Over::TARGET},
    {Refusal::TOO_FAR, "combatError.outOfRange", Over::TARGET},
    {Refusal::TOO_CLOSE, "combatError.tooClose", Over::TARGET},
    {Refusal::TOO_DEAR, "error.notEnoughResource", Over::NOBODY},
    {Refusal::NOBODY_TO_AIM_AT, "error.noTargets", Over::NOBODY},
    {Refusal::CONDITIONS_UNMET, "error.invalidCar", Over::NOBODY},
    {Refusal::NO_ROOM, "error.noRoom", Over::NOBODY},
};

const std::string* targetOf(const IAction& action) {
    if (const auto* attack = dynamic_cast<const AttackAction*>(&action)) return &attack->target;
    const auto* both = dynamic_cast<const MoveAndAttackAction*>(&action);
    return both ? &both->target : nullptr;
}

}  // namespace

void SayRefusal::postConstruct() { listen(ActionQueueEvent::REFUSED, &SayRefusal::onQueued); }

bool SayRefusal::execute(Refusal refusal, const Piece& actor, const Piece& target) {
    if (explain(refusal)) return true;
    const auto* const words =
        std::ranges::find_if(WORDS, [&](const auto& row) { return row.refusal == refusal; });
    if (words == std::end(WORDS)) return false;
    GameError error{.error = texts_->get(words->key)};
    if (words->over != Over::NOBODY) error.target = words->over == Over::ACTOR ? actor : target;
    send(PlayerGameControlsEvent::ERROR, error);
    return true;
}

/// What takes more than a few words.
bool SayRefusal::explain(Refusal refusal) const {
    if (refusal == Refusal::NOBODY_BESIDE_ENEMY) {
        screen_->explain(texts_->get("dialog.playCard.noTargets.focus"));
        return true;
    }
    if (refusal != Refusal::TOO_DEAR || !tutorial_->isAnyTutorialMatch()) return false;
    screen_->explain(texts_->get("dialog.notEnoughGold") + "\n\n" +
                     texts_->get("dialog.notEnoughGold.explain"));
    return true;
}

/// When the player asked for it, it was still possible.
void SayRefusal::onQueued(const RefusedAction& refused) {
    const auto find = [this](const std::string* id) {
        return id ? match_->getExistingCombatObject(*id) : nullptr;
    };
    const IAction& action = *refused.action;
    if (execute(refused.refusal, find(actingPiece(action)), find(targetOf(action)))) return;
    send(PlayerGameControlsEvent::ERROR, {.error = texts_->get("error.invalidQueue")});
}

}  // namespace quill
