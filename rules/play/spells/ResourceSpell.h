#pragma once

#include <cstdint>

#include "rules/play/spells/BaseSpellHandler.h"

namespace quill {

class CastOnGainGold;
class CurrentTurnPlaying;
class MaxGoldStrategy;
class PayInCoins;
class PlayerResourceModel;

/// Gives the caster gold or treasure.
class ResourceSpell : public BaseSpellHandler {
public:
    Chain<> doAction(Cast action, const SpellComponent& component) override;

private:
    bool isAllowed(const SpellAction& action, const SpellComponent& component) const;
    Chain<> giveGold(Cast action, std::int32_t amount);
    /// What fits into the purse, where the content limits it.
    std::int32_t withinLimit(std::string_view owner, std::int32_t amount) const;

    Inject<PayInCoins> coins_;
    Inject<PlayerResourceModel> gold_;
    Inject<MaxGoldStrategy> maxGold_;
    Inject<CastOnGainGold> triggers_;
    Inject<CurrentTurnPlaying> turn_;
};

}  // namespace quill
