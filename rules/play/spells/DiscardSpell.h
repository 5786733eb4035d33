#pragma once

#include "rules/play/spells/BaseSpellHandler.h"

namespace quill {

class DiscardCards;

/// Takes random cards out of a hand.
class DiscardSpell : public BaseSpellHandler {
public:
    Chain<> doAction(Cast action, const SpellComponent& component) override;

private:
    Inject<DiscardCards> discard_;
};

}  // namespace quill
