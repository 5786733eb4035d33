#include "server/content/CardTable.h"

#include "base/JsonLists.h"
#include "rules/state/cards/GetCardInfo.h"
#include "server/content/TableRows.h"

namespace server {

using quill::GetCardInfo;

CardTable::CardTable(const json::object& tables) {
    loadOnlyRow(tables, "MetaGameConfig", limits_);
    for (const auto& spell : quill::readRecords<quill::Spell>(platform::member(tables, "Spell"))) {
        spell->shiny_set = spell->name;
        spells_[spell->name] = spell;
    }
    for (const quill::Card& row : loadRows<quill::Card>(tables, "Card")) {
        const std::string name = row.spell_name;
        if (!spell(name)) continue;
        cards_.push_back(row);
        byName_[name] = &cards_.back();
        quill::Card& twin = cards_.emplace_back(row);
        twin.spell_name = shiny(name);
        byName_[twin.spell_name] = &twin;
        if (row.set.empty()) continue;
        for (const std::string& set : {std::string(), row.set}) {
            pools_[{set, spell(name)->category}].push_back(name);
        }
    }
}

const quill::Spell* CardTable::spell(std::string_view name) const {
    const auto found = spells_.find(
        GetCardInfo::isShinyFromName(name) ? name.substr(GetCardInfo::SHINY.size()) : name);
    return found == spells_.end() ? nullptr : found->second.get();
}

const quill::Card* CardTable::card(std::string_view name) const {
    const auto found = byName_.find(name);
    return found == byName_.end() ? nullptr : found->second;
}

const std::vector<std::string>& CardTable::pool(std::string_view set,
                                                std::string_view category) const {
    static const std::vector<std::string> NONE;
    const auto found = pools_.find(std::pair(std::string(set), std::string(category)));
    return found == pools_.end() ? NONE : found->second;
}

std::string shiny(std::string_view name) { return std::string(GetCardInfo::SHINY).append(name); }

}  // namespace server
