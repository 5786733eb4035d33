#include "client/core/looks/SpellSpriteRepository.h"

#include "base/PackagedTable.h"
#include "rules/state/cards/GetCardInfo.h"
#include "rules/state/cards/Spell.h"

namespace quill {

BOOST_DESCRIBE_STRUCT(SpellSpriteData, (),
                      (spell, compNum, animationName, type, sound, comp, chainTime, fadeIn, fadeOut,
                       hideDamage, skipSummonSound, noWaitForFlyup))

INJECTABLE(SpellSpriteRepository)

void SpellSpriteRepository::load(const platform::XmlElement& table) {
    const SpellSpriteData blank{.chainTime = 0};  // other than for the cards' own
    for (const SpellSpriteData& data : readRows(table, "Spell", blank)) {
        if (data.spell.empty()) {
            byComponent_[data.comp] = data;
        } else if (data.compNum != 0) {
            byNumber_[data.spell + "|" + std::to_string(data.compNum)] = data;
        } else if (!data.comp.empty()) {
            byComponentOfCard_[data.spell + "|" + data.comp] = data;
        } else {
            byCard_[data.spell] = data;
        }
    }
}

const SpellSpriteData* SpellSpriteRepository::getData(const Spell& card, std::string_view compName,
                                                      std::int32_t compIndex) const {
    const std::int32_t number = compIndex + 1;
    if (const auto* own = card.getAnimationForComp(number)) return own;
    const std::string& name = GetCardInfo::getSourceNameFromSpell(card);
    const std::pair<const Rows&, std::string> places[] = {
        {byNumber_, name + "|" + std::to_string(number)},
        {byComponentOfCard_, name + "|" + std::string(compName)},
        {byCard_, name},
        {byComponent_, std::string(compName)},
        {byCard_, "__default"},
    };
    for (const auto& [rows, key] : places) {
        if (const auto found = rows.find(key); found != rows.end()) return &found->second;
    }
    return nullptr;
}

const SpellSpriteData* SpellSpriteRepository::getSummonUnit() const {
    const auto found = byCard_.find("__summon_unit");
    return found == byCard_.end() ? nullptr : &found->second;
}

}  // namespace quill
