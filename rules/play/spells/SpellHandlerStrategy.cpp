/*
 * Finds the handler of a card component by its class name. get walks the HANDLERS table and calls
 * the matching entry's findHandler function, which fetches the object from the injector.
 */
#include "rules/play/spells/SpellHandlerStrategy.h"

#include <stdexcept>

#include "base/ClassInfo.h"
#include "rules/play/spells/ISpellHandler.h"

namespace quill {

// Bare declarations are enough, as the classes serve here as template arguments alone. findHandler
// is specialised next to the class itself, as in ResourceSpell.cpp.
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

// Holds a function and not the handler, so the table can be constexpr and a handler is fetched
// when it is asked for.
struct Entry {
    std::string_view name;
    ISpellHandler& (*get)(Injector& injector);
};

// A new handler needs an entry here and a declaration above; without the entry, get throws for its
// name.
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
    // Names must match exactly, upper and lower case included.
    for (const Entry& entry : HANDLERS) {
        if (entry.name == name) return entry.get(injector_);
    }
    throw std::runtime_error("Error: spell class does not exist. Oops. Maybe not implemented yet?");
}

}  // namespace quill
