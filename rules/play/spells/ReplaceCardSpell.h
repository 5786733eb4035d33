#pragma once

#include <string>

#include "rules/play/spells/BaseSpellHandler.h"

namespace quill {

class CardFeedback;
class EffectsManager;
class EffectsProvider;
class GetMainBase;

/// Gives the caster new cards, such as another form of the card that they played.
class ReplaceCardSpell : public BaseSpellHandler {
public:
    Chain<> doAction(Cast action, const SpellComponent& component) override;

private:
    bool isTargetAlive(const SpellAction& action) const;
    /// How many of the cards the caster may still get in this match, which are counted from now on.
    std::int32_t limit(std::int32_t count, const std::string& card, const SpellAction& action,
                       const SpellComponent& component);

    Inject<CardFeedback> feedback_;
    Inject<EffectsManager> effects_;
    Inject<EffectsProvider> effectsOf_;
    Inject<GetMainBase> mainBase_;
};

}  // namespace quill
