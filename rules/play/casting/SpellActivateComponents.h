#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "base/BusListener.h"
#include "base/Chain.h"
#include "rules/state/actions/SpellAction.h"

namespace quill {

class CastOnSpellCard;
class MatchContent;
class MatchModel;
class Spell;
class SpellBaseDamageStrategy;
class SpellComponent;
class SpellHandlerStrategy;

/// Lets a card do what it does: one component after the other.
class SpellActivateComponents : public BusListener {
public:
    /// Before anything is paid or done: decides what both clients must know.
    void populateSpellData(SpellAction& action);
    Chain<> execute(std::shared_ptr<SpellAction> action);

private:
    using Components = std::vector<const SpellComponent*>;

    const Spell* cardOf(const SpellAction& action) const;
    /// The card's own, and those that depend on the owner's factions and units.
    Components getComponents(const SpellAction& action) const;
    bool playsFaction(std::string_view owner, std::string_view faction) const;
    bool hasUnitOfType(std::string_view owner, std::string_view creatureType) const;
    Chain<> run(std::shared_ptr<SpellAction> action, const SpellComponent& component);
    void report(const SpellAction& action, const SpellComponent& component,
                const std::exception& error);

    Inject<CastOnSpellCard> triggers_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
    Inject<SpellBaseDamageStrategy> values_;
    Inject<SpellHandlerStrategy> handlers_;
};

}  // namespace quill
