#pragma once

#include <memory>

#include "base/Chain.h"
#include "rules/state/actions/SpellAction.h"

namespace quill {

class Injector;
class SpellComponent;

/// Carries out one kind of card component.
class ISpellHandler {
public:
    virtual ~ISpellHandler() = default;

    /// Decides what both clients must know, before any component runs; what is there already stays.
    virtual void populateSpellData(SpellAction& /*action*/, const SpellComponent& /*component*/) {}
    /// The component belongs to the content and outlives the cast.
    virtual Chain<> doAction(std::shared_ptr<SpellAction> action,
                             const SpellComponent& component) = 0;
};

/// The handler of the class. Each defines it in its own source file, since nobody else knows it.
template <class Handler>
ISpellHandler& findHandler(Injector& injector);

}  // namespace quill
