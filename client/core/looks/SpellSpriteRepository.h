#pragma once

#include <cstdint>
#include <string_view>

#include "base/TextMap.h"
#include "rules/state/cards/SpellSpriteData.h"

namespace platform {
struct XmlElement;
}

namespace quill {

class Spell;

/// The packaged table of the animations of cards.
class SpellSpriteRepository {
public:
    void load(const platform::XmlElement& table);

    /// The card's own animation of the component, else that of the table's row that names it most
    /// closely. `compIndex` counts the card's components from 0. Null only without a row for all.
    const SpellSpriteData* getData(const Spell& card, std::string_view compName,
                                   std::int32_t compIndex) const;
    /// What a summoned unit shows when its card has no animation.
    const SpellSpriteData* getSummonUnit() const;

private:
    using Rows = TextMap<SpellSpriteData>;

    Rows byNumber_;           // "card|number"
    Rows byComponentOfCard_;  // "card|component"
    Rows byCard_;
    Rows byComponent_;
};

}  // namespace quill
