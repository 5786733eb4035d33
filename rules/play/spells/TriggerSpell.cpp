/*
 * Collects the cards that pieces carry for a named occasion and casts them on behalf of the
 * running action's owner. The component's value names the occasion: a last will comes from one
 * drawn piece, the others come from the pieces in the component's area. Collecting and casting are
 * separate steps, joined by a group that ActivateEventSpells hands out and takes back after the
 * cast. Some occasions have an aftermath: awakening gets answers, played monsters are counted on
 * cards in hand, and a last will sets off further procs.
 */
#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

#include "base/Injector.h"
#include "rules/play/effects/EffectsProvider.h"
#include "rules/play/spells/BaseSpellHandler.h"
#include "rules/play/triggers/ActivateEventSpells.h"
#include "rules/play/triggers/CastOnDeath.h"
#include "rules/play/triggers/CastOnEffectExpire.h"
#include "rules/play/triggers/EventSpellsActivateGroup.h"
#include "rules/state/cards/PlayerSpells.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/cards/SpellComponent.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/SpellEvent.h"
#include "rules/state/pieces/ICombatObjectInstance.h"
#include "rules/state/pieces/Unit.h"

namespace quill {

/// Fires what pieces would do on another occasion: when they awaken, when they come, when a monster
/// is played, or when they die.
class TriggerSpell : public BaseSpellHandler {
public:
    Chain<> doAction(Cast action, const SpellComponent& component) override;

private:
    Chain<> fire(Cast action, const SpellComponent& component);
    void gather(EventSpellsActivateGroup& group, SpellAction& action,
                const SpellComponent& component) const;
    void gatherLastWill(EventSpellsActivateGroup& group, const SpellAction& action) const;
    std::vector<std::string> abilities(const Piece& piece, std::string_view occasion) const;
    Piece getRandomLastWillObject() const;
    bool hasLastWill(const Piece& piece) const;
    /// Cards that count the monsters played.
    void countMonster();

    Inject<ActivateEventSpells> casts_;
    Inject<CastOnDeath> castOnDeath_;
    Inject<CastOnEffectExpire> castOnExpire_;
    Inject<EffectsProvider> effects_;
};

INJECTABLE(TriggerSpell)

template <>
ISpellHandler& findHandler<TriggerSpell>(Injector& injector) {
    return injector.get<TriggerSpell>();
}

namespace {

// The occasions, as components name them.
constexpr std::string_view AWAKEN = "awaken";
constexpr std::string_view INITIATIVE = "initiative";
constexpr std::string_view MONSTER_PLAYED = "monster_played";
constexpr std::string_view OTHER_LAST_WILL = "other_last_will";

}  // namespace

Chain<> TriggerSpell::doAction(Cast action, const SpellComponent& component) {
    // A multiplier of 0 counts as one run, and 3 means three. The pieces are gathered anew in each
    // run, so a later one sees the board as the earlier one left it.
    const std::int32_t times = action->multiplier == 0 ? 1 : action->multiplier;
    for (std::int32_t i = 0; i < times; ++i) co_await fire(action, component);
}

Chain<> TriggerSpell::fire(Cast action, const SpellComponent& component) {
    const std::string& occasion = component.getValue();
    const CastGroup group = casts_->getGroup();
    gather(*group, *action, component);
    // Has to be noted before executeAndRelease, because the group is given back there and its list
    // can't be relied on afterwards.
    const bool isAnyCast = !group->list.empty();
    // The answers to an awakening are collected before the group is cast, but cast after it. For
    // other occasions this stays null.
    const CastGroup answers =
        occasion == AWAKEN ? castOnExpire_->getCastOnAwaken(group, action) : nullptr;
    co_await casts_->executeAndRelease(group);
    if (answers) co_await casts_->executeAndRelease(answers);
    if (occasion == MONSTER_PLAYED) countMonster();
    // The procs follow only if a last will was really added. When no piece was found, the group is
    // empty and nothing more happens.
    if (occasion == OTHER_LAST_WILL && isAnyCast) {
        co_await castOnDeath_->externalActivateLastWillProcs();
    }
}

void TriggerSpell::gather(EventSpellsActivateGroup& group, SpellAction& action,
                          const SpellComponent& component) const {
    if (component.getValue() == OTHER_LAST_WILL) return gatherLastWill(group, action);
    for (const Piece& piece : getAreaTargetsFromComp(action, component).targets) {
        for (const std::string& card : abilities(piece, component.getValue())) {
            // The piece goes along with its card, but the caster is the action's owner, even if
            // the piece belongs to somebody else.
            group.add(action.owner, card, 1, piece);
        }
    }
}

// Lists the cards that one piece has for the occasion. An unknown occasion gives an empty list,
// and so does a played monster for a piece that has no Unit.
std::vector<std::string> TriggerSpell::abilities(const Piece& piece,
                                                 std::string_view occasion) const {
    const Unit* unit = content_->unit(piece);
    std::vector<std::string> cards;
    if (occasion == AWAKEN) {
        cards = effects_->getEffectsWithStringValues(piece, "awaken", EffectFilter::BASIC);
        if (unit) cards.push_back(unit->awaken);
    } else if (occasion == INITIATIVE) {
        cards = content_->definition(piece).initiatives;
    } else if (occasion == MONSTER_PLAYED && unit) {
        cards.push_back(unit->monster_played);
    }
    // A unit without the ability contributes an empty name above, which must not reach the group
    // as a card.
    std::erase(cards, "");
    return cards;
}

void TriggerSpell::gatherLastWill(EventSpellsActivateGroup& group,
                                  const SpellAction& action) const {
    const Piece piece = getRandomLastWillObject();
    if (!piece) return;
    // Random targeting draws from this list too, so the used id has to go, or the next draw would
    // meet it again.
    componentTargets_->removeTargetFromRandomList(piece->id());
    group.addFromEffectList(action.owner, content_->definition(piece).last_wills,
                            match_->getTargetFromAction(&action, action.target));
}

// The order of the random list decides: its first living piece with a last will is taken. Only if
// the list yields nobody, the first such piece among the combat objects serves. The owner isn't
// asked, so pieces of both sides qualify. Null means that there is none.
Piece TriggerSpell::getRandomLastWillObject() const {
    for (const std::string& id : componentTargets_->getRandomTargetSourceList()) {
        const Piece piece = match_->getExistingCombatObject(id);
        if (piece && hasLastWill(piece)) return piece;
    }
    const Pieces pieces = match_->getCombatObjects();
    const auto found =
        std::ranges::find_if(pieces, [this](const Piece& piece) { return hasLastWill(piece); });
    return found == pieces.end() ? nullptr : *found;
}

bool TriggerSpell::hasLastWill(const Piece& piece) const {
    return !piece->isDead() && !content_->definition(piece).last_wills.empty();
}

void TriggerSpell::countMonster() {
    bool isAnyCounting = false;
    for (const auto& hand : match_->matchData()->getSpells()) {
        for (const HandCard& card : hand->getList()) {
            const Spell* definition = content_->card(card->name);
            if (!definition || definition->monster_played.empty()) continue;
            // The ability's name is also the key of the counter, so a card that stands at 2 goes
            // to 3. All hands are visited, no matter who caused the count.
            card->setMod(definition->monster_played, card->mod(definition->monster_played) + 1);
            isAnyCounting = true;
        }
    }
    // Announced once after the loops, and not at all when no card counts.
    if (isAnyCounting) send(SpellEvent::LIST_UPDATED);
}

}  // namespace quill
