#include "client/core/controls/ShownReach.h"

#include "client/core/controls/LessonLocks.h"
#include "client/framework/config/PlatformConstants.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "rules/play/combat/AttackDamageStrategy.h"
#include "rules/play/combat/HealTargetStrategy.h"
#include "rules/play/movement/PathingEvent.h"
#include "rules/play/orders/GameActionAuthorizer.h"
#include "rules/play/show/GameDisplayEvent.h"
#include "rules/play/show/PlayerGameControlsEvent.h"
#include "rules/play/turns/TurnManager.h"
#include "rules/play/turns/VictoryEvent.h"
#include "rules/state/actions/PlayerChoice.h"
#include "rules/state/match/TurnEvent.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(ShownReach)

void ShownReach::postConstruct() {
    listen(GameDisplayEvent::HIDE_ATTACK_TILES, &ShownReach::forgetThreat);
    listen(TurnEvent::NEW_TURN, &ShownReach::hideThreat);
    listen(VictoryEvent::FINALIZED, &ShownReach::hideThreat);
}

void ShownReach::hideThreat() { send(GameDisplayEvent::HIDE_ATTACK_TILES); }

void ShownReach::press(const Piece& pressed) {
    pressedThreat_ = threat_;
    if (!pressed || platform_->isPC()) return;
    hideThreat();
    sound_->playSound(SoundKey::SELECT_UNIT);
    if (keepsSelection(pressed)) return;
    send(PlayerGameControlsEvent::DESELECT);
    send(PathingEvent::SHOW_MOVE_PATHS, pressed);
    if (authorizer_->canUseAction(pressed)) send(PlayerGameControlsEvent::SHOW_TARGETS);
}

/// The tap that follows may be an order for the selected piece: a healer's can be for a friend.
bool ShownReach::keepsSelection(const Piece& pressed) const {
    const Piece& selected = choice_->selected;
    if (!selected) return false;
    return lesson_->isMustCompleteMoveStep() || support_->canSupportCast(selected) ||
           !damage_->hasAttackValue(selected) || pressed->owner() != selected->owner();
}

void ShownReach::release() {
    if (!platform_->hoverRedTiles()) hideThreat();
}

void ShownReach::hide() {
    if (choice_->selected) return;
    send(PlayerGameControlsEvent::SHOW_TARGETS);
    send(PathingEvent::HIDE_MOVE_PATHS);
}

bool ShownReach::mayHover() const { return platform_->hoverRedTiles() && !choice_->selected; }

void ShownReach::hover(const Piece& enemy) {
    if (enemy && turn_->isPlayerTurn()) {
        send(GameDisplayEvent::SHOW_ATTACK_TILES, enemy);
    } else {
        hideThreat();
    }
}

void ShownReach::toggleThreat(const Piece& enemy) {
    if (platform_->hoverRedTiles()) return;
    if (enemy == pressedThreat_) return hideThreat();
    sound_->playSound(SoundKey::SELECT_UNIT);
    threat_ = enemy;
    send(GameDisplayEvent::SHOW_ATTACK_TILES, enemy);
}

}  // namespace quill
