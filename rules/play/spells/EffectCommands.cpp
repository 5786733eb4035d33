/*
 * Changes a piece's attack and health through effects, by a command looked up in a table. execute
 * turns the value into a number and hands it on with the caster. Commands that set a number
 * compare the present attribute with the wanted one and leave the difference to correct; those
 * that raise one add the points directly. Commands that touch health also set suppressMaxHpSync,
 * which keeps the later sync of maximum health from raising it again.
 */
#include "rules/play/spells/EffectCommands.h"

#include <algorithm>

#include "platform/data/Numbers.h"
#include "rules/play/effects/AttributeProvider.h"
#include "rules/play/effects/ChangeHealth.h"
#include "rules/play/triggers/EffectsManager.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/CombatObjectEvent.h"
#include "rules/state/pieces/ICombatObject.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(EffectCommands)

const TextMap<EffectCommands::Command>& EffectCommands::commands() {
    static const TextMap<Command> commands = {
        {"to_max_health", &EffectCommands::setMaxHealth},
        {"to_attack", &EffectCommands::setAttack},
        {"per_enemy_aura", &EffectCommands::growPerEnemyAura},
        {"set_attack_to_health", &EffectCommands::setAttackToHealth},
        {"__flip_attack_health", &EffectCommands::flipAttackHealth},
        {"__double_attack", &EffectCommands::doubleAttack},
    };
    return commands;
}

void EffectCommands::execute(std::string_view command, const Piece& piece, const std::string& value,
                             std::string_view caster) {
    const auto found = commands().find(command);
    if (found == commands().end()) return;
    (this->*found->second)(piece, {platform::toNumber(value), caster});
}

void EffectCommands::setMaxHealth(const Piece& piece, const Order& order) {
    toMaxHealth(piece, order.value);
}

void EffectCommands::setAttack(const Piece& piece, const Order& order) {
    toAttack(piece, order.value);
}

void EffectCommands::setAttackToHealth(const Piece& piece, const Order&) {
    // Uses the present health, so a wounded piece gets the lower number.
    toAttack(piece, piece->health());
}

void EffectCommands::growPerEnemyAura(const Piece& piece, const Order& order) {
    // With 3 enemy auras and a value of 2, the piece gains 6 attack, 6 maximum health and 6
    // health.
    const std::int32_t points = countEnemyAuras(order.caster) * platform::toInt32(order.value);
    if (points == 0) return;
    manager_->add(piece, "attack_100", points, true);
    manager_->add(piece, "permanent_max_health", points, true);
    health_->execute(piece, points);
    piece->suppressMaxHpSync = true;  // or health would rise twice
}

std::int32_t EffectCommands::countEnemyAuras(std::string_view caster) const {
    const auto isEnemyAura = [&](const Piece& piece) {
        // Whoever isn't the caster counts as an enemy, whichever owner that is.
        return !piece->isDead() && piece->owner() != caster &&
               !content_->definition(piece).aura.empty();
    };
    return static_cast<std::int32_t>(std::ranges::count_if(match_->boardObjects(), isEnemyAura));
}

void EffectCommands::doubleAttack(const Piece& piece, const Order&) {
    // Adds the present attack once more, so 4 becomes 8.
    manager_->add(piece, "attack_100", attributes_->attackDamage(piece), true);
}

void EffectCommands::flipAttackHealth(const Piece& piece, const Order&) {
    // Without the flag, attack counts as at least 1, so the exchange leaves the piece some health.
    // With it, a piece with 0 attack ends at 0 health.
    const bool mayDie = content_->flag("fixHiddenIntent");
    const std::int32_t attack = std::max(mayDie ? INT32_MIN : 1, attributes_->attackDamage(piece));
    // Both numbers are read before either changes, so 2 attack and 5 health become 5 and 2.
    const std::int32_t health = piece->health();
    // Health comes first: with what raised it, an attack bonus may go.
    toMaxHealth(piece, attack);
    toAttack(piece, health);
}

void EffectCommands::toAttack(const Piece& piece, double attack) {
    correct(piece, attributes_->attackDamage(piece) - attack, "attack_100",
            "permanent_attack_reduce");
}

void EffectCommands::toMaxHealth(const Piece& piece, double health) {
    // These effects go first, so that the maximum is measured without them and the correction
    // below makes up the whole difference.
    for (const EffectInstance& entry : piece->getMatchingEffects("max_health")) {
        piece->clearEffect(entry.name);
    }
    correct(piece, attributes_->maxHealth(piece) - health, "permanent_max_health",
            "permanent_health_reduce");
    // Present health is set to the new maximum as well, so earlier wounds don't remain.
    piece->setHealth(platform::toInt32(health));
    piece->suppressMaxHpSync = true;
    send(CombatObjectEvent::HEALTH_DISPLAY_UPDATE, piece);
}

void EffectCommands::correct(const Piece& piece, double excess, const char* more,
                             const char* less) {
    // The excess is present minus wanted: attack 3 with 5 wanted gives -2 and adds two of the
    // first effect, while 5 with 3 wanted adds two of the second.
    const std::int32_t points = platform::toInt32(excess);
    if (points != 0) manager_->add(piece, points < 0 ? more : less, std::abs(points), true);
}

}  // namespace quill
