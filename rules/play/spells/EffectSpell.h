#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "rules/play/spells/BaseSpellHandler.h"

namespace quill {

class EffectCommands;
class EffectsManager;
class GetCardInfo;
class PlayerEffectsManager;
class SpellBaseDamageStrategy;

/// Gives effects to pieces or to the caster, or changes attack and health outright.
class EffectSpell : public BaseSpellHandler {
public:
    Chain<> doAction(Cast action, const SpellComponent& component) override;

private:
    struct EffectToApply {
        std::string effectName;
        std::int32_t stack = 1;
    };
    std::vector<EffectToApply> plan(const SpellAction& action,
                                    const SpellComponent& component) const;
    /// Reads "name" or "name|stack".
    EffectToApply read(const std::string& value, const SpellAction& action) const;
    /// A number, or so many for each living unit of a creature type.
    std::int32_t getStack(const std::string& expression, std::string_view owner) const;
    void apply(const Piece& piece, const SpellAction& action, const SpellComponent& component,
               const std::vector<EffectToApply>& effects);
    /// In some matches a charge lets new units act at once.
    void chargeHeroes(const Pieces& pieces);

    Inject<EffectCommands> commands_;
    Inject<EffectsManager> manager_;
    Inject<GetCardInfo> cardInfo_;
    Inject<PlayerEffectsManager> players_;
    Inject<SpellBaseDamageStrategy> values_;
};

}  // namespace quill
