/*
 * Finds the handler of a card component by its name. A constant table pairs each name with a
 * function that asks the injector for one handler class, so get needs just a search and a call. No
 * handler is requested until its name is looked up, and the table itself holds no handler objects.
 */
#include "core/game/gameplay/spells/handlers/SpellHandlerStrategy.h"

#include <stdexcept>

#include "core/game/gameplay/spells/handlers/ConstructSpell.h"
#include "core/game/gameplay/spells/handlers/DamageSpell.h"
#include "core/game/gameplay/spells/handlers/DiscardSpell.h"
#include "core/game/gameplay/spells/handlers/DrawCardSpell.h"
#include "core/game/gameplay/spells/handlers/EffectSpell.h"
#include "core/game/gameplay/spells/handlers/FearSpell.h"
#include "core/game/gameplay/spells/handlers/HealSpell.h"
#include "core/game/gameplay/spells/handlers/KnockbackSpell.h"
#include "core/game/gameplay/spells/handlers/MindControlSpell.h"
#include "core/game/gameplay/spells/handlers/ModifySpell.h"
#include "core/game/gameplay/spells/handlers/RemoveEffectSpell.h"
#include "core/game/gameplay/spells/handlers/ReplaceCardSpell.h"
#include "core/game/gameplay/spells/handlers/ResourceSpell.h"
#include "core/game/gameplay/spells/handlers/ReturnToHandSpell.h"
#include "core/game/gameplay/spells/handlers/SummonSpell.h"
#include "core/game/gameplay/spells/handlers/TransformSpell.h"
#include "core/game/gameplay/spells/handlers/TriggerSpell.h"
#include "framework/injector/Injector.h"

namespace client {

INJECTABLE(SpellHandlerStrategy)

namespace {

// The name views a string literal, which lives as long as the program, so the entry owns nothing.
struct Entry {
    std::string_view name;
    ISpellHandler& (*get)(Injector& injector);
};

// Gives each handler class a function of the same signature, so that they all fit in Entry::get.
// The returned reference converts to the base, so Handler must derive from ISpellHandler.
template <class Handler>
ISpellHandler& build(Injector& injector) {
    return injector.get<Handler>();
}

// A new handler needs its include above and a row here; without the row its name ends in the
// exception below. Names must be unique, as the first match wins.
constexpr Entry HANDLERS[] = {
    {"ConstructSpell", build<ConstructSpell>},
    {"DamageSpell", build<DamageSpell>},
    {"DiscardSpell", build<DiscardSpell>},
    {"DrawCardSpell", build<DrawCardSpell>},
    {"EffectSpell", build<EffectSpell>},
    {"FearSpell", build<FearSpell>},
    {"HealSpell", build<HealSpell>},
    {"KnockbackSpell", build<KnockbackSpell>},
    {"MindControlSpell", build<MindControlSpell>},
    {"ModifySpell", build<ModifySpell>},
    {"RemoveEffectSpell", build<RemoveEffectSpell>},
    {"ReplaceCardSpell", build<ReplaceCardSpell>},
    {"ResourceSpell", build<ResourceSpell>},
    {"ReturnToHandSpell", build<ReturnToHandSpell>},
    {"SummonSpell", build<SummonSpell>},
    {"TransformSpell", build<TransformSpell>},
    {"TriggerSpell", build<TriggerSpell>},
};

}  // namespace

ISpellHandler& SpellHandlerStrategy::get(std::string_view name) const {
    for (const Entry& entry : HANDLERS) {
        // The comparison is exact, including case: "HealSpell" is found, "healSpell" is not.
        if (entry.name == name) return entry.get(injector_);
    }
    throw std::runtime_error("Error: spell class does not exist. Oops. Maybe not implemented yet?");
}

}  // namespace client
