/*
 * Runs the components of a card through the handlers named in their data. populateSpellData()
 * comes first and lets each handler write its decisions into the action; execute() then fires the
 * triggers before the cast, runs the components one by one, adds the rebound component if the card
 * has it, and fires the triggers after it. Both build their list with getComponents(), which
 * depends on the owner's factions and units at that moment. SpellHandlerStrategy turns a handler
 * name into an object, and its exception for an unknown name ends up in report().
 */
#include "rules/play/casting/SpellActivateComponents.h"

#include <fmt/core.h>

#include <algorithm>
#include <stdexcept>

#include "base/ClassInfo.h"
#include "base/LoggedError.h"
#include "base/Split.h"
#include "rules/play/spells/BaseSpellHandler.h"
#include "rules/play/spells/SpellBaseDamageStrategy.h"
#include "rules/play/triggers/CastOnSpellCard.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/cards/SpellComponent.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"
#include "rules/state/pieces/Unit.h"

namespace quill {

/// The handlers of card components, by name.
class SpellHandlerStrategy {
public:
    explicit SpellHandlerStrategy(Injector& injector) : injector_(injector) {}

    /// Throws for a name that stands for no handler.
    ISpellHandler& get(std::string_view name) const;

private:
    // Borrowed, so the injector has to outlive this object.
    Injector& injector_;
};

// Declarations are enough for these classes: they serve only as template arguments for
// findHandler, and none of their members is used here.
class ConstructSpell;
class DamageSpell;
class DiscardSpell;
class DrawCardSpell;
class EffectSpell;
class FearSpell;
class HealSpell;
class KnockbackSpell;
class MindControlSpell;
class ModifySpell;
class RemoveEffectSpell;
class ReplaceCardSpell;
class ResourceSpell;
class ReturnToHandSpell;
class SummonSpell;
class TransformSpell;
class TriggerSpell;

INJECTABLE(SpellHandlerStrategy)

namespace {

// Pairs a handler name with the function that fetches it. The function is called only on a match,
// so the table itself creates no handler.
struct Entry {
    std::string_view name;
    ISpellHandler& (*get)(Injector& injector);
};

// A new handler needs a row here, and its name must equal the component's handler string exactly,
// including case.
constexpr Entry HANDLERS[] = {
    {"ConstructSpell", findHandler<ConstructSpell>},
    {"DamageSpell", findHandler<DamageSpell>},
    {"DiscardSpell", findHandler<DiscardSpell>},
    {"DrawCardSpell", findHandler<DrawCardSpell>},
    {"EffectSpell", findHandler<EffectSpell>},
    {"FearSpell", findHandler<FearSpell>},
    {"HealSpell", findHandler<HealSpell>},
    {"KnockbackSpell", findHandler<KnockbackSpell>},
    {"MindControlSpell", findHandler<MindControlSpell>},
    {"ModifySpell", findHandler<ModifySpell>},
    {"RemoveEffectSpell", findHandler<RemoveEffectSpell>},
    {"ReplaceCardSpell", findHandler<ReplaceCardSpell>},
    {"ResourceSpell", findHandler<ResourceSpell>},
    {"ReturnToHandSpell", findHandler<ReturnToHandSpell>},
    {"SummonSpell", findHandler<SummonSpell>},
    {"TransformSpell", findHandler<TransformSpell>},
    {"TriggerSpell", findHandler<TriggerSpell>},
};

}  // namespace

ISpellHandler& SpellHandlerStrategy::get(std::string_view name) const {
    for (const Entry& entry : HANDLERS) {
        if (entry.name == name) return entry.get(injector_);
    }
    // Reaches the log through the catch blocks in populateSpellData() and run(), so one bad name
    // costs a card one component and not the whole cast.
    throw std::runtime_error("Error: spell class does not exist. Oops. Maybe not implemented yet?");
}

INJECTABLE(SpellActivateComponents)

namespace {

constexpr std::string_view REBOUND_COMP_NAME = "rebound";

}  // namespace

// Null for a name that the content doesn't know; callers have to test for it.
const Spell* SpellActivateComponents::cardOf(const SpellAction& action) const {
    return content_->card(action.spell);
}

void SpellActivateComponents::populateSpellData(SpellAction& action) {
    // The list is taken once, before the card has changed anything, whereas execute() rebuilds it
    // after each component.
    for (const SpellComponent* component : getComponents(action)) {
        try {
            handlers_->get(component->handler).populateSpellData(action, *component);
        } catch (const std::exception& error) {
            report(action, *component, error);
        }
    }
}

Chain<> SpellActivateComponents::execute(std::shared_ptr<SpellAction> action) {
    co_await triggers_->beforeCast(action);
    // Asked anew at each step: a component may bring the first unit of a type, or take the last.
    for (std::size_t i = 0;; ++i) {
        // The index counts places in the fresh list. If a card has two components of its own and
        // the second brings the owner's first unit of a matching type, the list grows from 2 to 3
        // and the new third one still runs. If the list shrinks to i entries or fewer, the loop
        // ends.
        const Components components = getComponents(*action);
        if (i >= components.size()) break;
        co_await run(action, *components[i]);
    }
    const Spell* spell = cardOf(*action);
    // Rebound runs once, after all other components, and only if the content defines a component
    // of that name.
    if (spell && spell->rebound) {
        const SpellComponent* rebound = content_->component(REBOUND_COMP_NAME);
        if (rebound) co_await run(action, *rebound);
    }
    // Reached even if components failed, since run() doesn't pass their standard exceptions on.
    co_await triggers_->checkSpell(action);
}

SpellActivateComponents::Components SpellActivateComponents::getComponents(
    const SpellAction& action) const {
    // The pointers are borrowed from the card and the content. Their order is the order of
    // execution: the card's own components, then those for factions, then those for unit types.
    Components components;
    const Spell* spell = cardOf(action);
    if (!spell) return components;
    for (const auto& component : spell->components) components.push_back(component.get());

    // "faction,component" and "creature type,component".
    const auto addFor = [&](const std::vector<std::string>& entries, auto applies) {
        for (const std::string& entry : entries) {
            const auto parts = split(entry, ',');
            // An entry without a comma is skipped, as is one whose condition doesn't hold for the
            // owner. For "x,y" the condition is tested with x, and y names the component to add.
            if (parts.size() < 2 || !(this->*applies)(action.owner, parts[0])) continue;
            const auto* component = content_->component(parts[1]);
            // A component name that the content doesn't know is left out silently, without a
            // report.
            if (component) components.push_back(component);
        }
    };
    addFor(spell->faction_component, &SpellActivateComponents::playsFaction);
    addFor(spell->unitType_component, &SpellActivateComponents::hasUnitOfType);
    return components;
}

bool SpellActivateComponents::playsFaction(std::string_view owner, std::string_view faction) const {
    // A player can have several teams; one match is enough.
    return std::ranges::count(match_->current()->teamsOf(owner), faction) > 0;
}

bool SpellActivateComponents::hasUnitOfType(std::string_view owner,
                                            std::string_view creatureType) const {
    return values_->countOfType(creatureType, owner) > 0;
}

/// A component that fails is reported, and the card goes on with the next one.
Chain<> SpellActivateComponents::run(std::shared_ptr<SpellAction> action,
                                     const SpellComponent& component) {
    try {
        // The await stands inside the try block, so an exception thrown after the handler was
        // suspended and resumed is caught as well.
        co_await handlers_->get(component.handler).doAction(action, component);
    } catch (const std::exception& error) {
        report(*action, component, error);
    }
}

void SpellActivateComponents::report(const SpellAction& action, const SpellComponent& component,
                                     const std::exception& error) {
    // Only logs. Whatever the component had already done before it failed stays done.
    send(LOG_ERROR, {.message = fmt::format("The component {} of the card {} failed: {}",
                                            component.name, action.spell, error.what())});
}

}  // namespace quill
