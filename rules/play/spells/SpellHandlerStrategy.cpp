#include "rules/play/spells/SpellHandlerStrategy.h"

#include <stdexcept>

#include "base/Injector.h"
#include "rules/play/spells/ConstructSpell.h"
#include "rules/play/spells/DamageSpell.h"
#include "rules/play/spells/DiscardSpell.h"
#include "rules/play/spells/DrawCardSpell.h"
#include "rules/play/spells/EffectSpell.h"
#include "rules/play/spells/FearSpell.h"
#include "rules/play/spells/HealSpell.h"
#include "rules/play/spells/KnockbackSpell.h"
#include "rules/play/spells/MindControlSpell.h"
#include "rules/play/spells/ModifySpell.h"
#include "rules/play/spells/RemoveEffectSpell.h"
#include "rules/play/spells/ReplaceCardSpell.h"
#include "rules/play/spells/ResourceSpell.h"
#include "rules/play/spells/ReturnToHandSpell.h"
#include "rules/play/spells/SummonSpell.h"
#include "rules/play/spells/TransformSpell.h"
#include "rules/play/spells/TriggerSpell.h"

namespace quill {

INJECTABLE(SpellHandlerStrategy)

namespace {

struct Entry {
    std::string_view name;
    ISpellHandler& (*get)(Injector& injector);
};

template <class Handler>
ISpellHandler& build(Injector& injector) {
    return injector.get<Handler>();
}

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
        if (entry.name == name) return entry.get(injector_);
    }
    throw std::runtime_error("Error: spell class does not exist. Oops. Maybe not implemented yet?");
}

}  // namespace quill
