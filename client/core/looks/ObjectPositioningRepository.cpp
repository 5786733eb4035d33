#include "client/core/looks/ObjectPositioningRepository.h"

#include "rules/state/cards/GetCardInfo.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/cards/SpellModel.h"

namespace quill {

INJECTABLE(ObjectPositioningRepository)

const ObjectPositioningData& ObjectPositioningRepository::getData(std::string_view name,
                                                                  std::string_view version) const {
    static const ObjectPositioningData BLANK;
    const ObjectPositioningData* found = PackagedTable::getData(name);
    if (!found) {
        const Spell* card = spells_->getSpell(name, version);
        if (card) found = PackagedTable::getData(GetCardInfo::getSourceNameFromSpell(*card));
    }
    return found ? *found : BLANK;
}

}  // namespace quill
