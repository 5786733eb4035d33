#include "core/game/gameplay/spells/handlers/SpellHandlerStrategy.h"

#include <stdexcept>

#include "core/game/gameplay/spells/handlers/ISpellHandler.h"
#include "framework/injector/Injector.h"

namespace client {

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

// A line for each, like {"DamageSpell", build<DamageSpell>}.
constexpr std::initializer_list<Entry> HANDLERS = {};

}  // namespace

ISpellHandler& SpellHandlerStrategy::get(std::string_view name) const {
    for (const Entry& entry : HANDLERS) {
        if (entry.name == name) return entry.get(injector_);
    }
    throw std::runtime_error("Error: spell class does not exist. Oops. Maybe not implemented yet?");
}

}  // namespace client
