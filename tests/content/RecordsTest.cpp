#include <gtest/gtest.h>

#include <algorithm>
#include <set>
#include <string>

#include "client/core/content/MetaGameConfig.h"
#include "client/core/decks/DefaultDeckModel.h"
#include "client/core/factions/TeamsModel.h"
#include "client/core/loading/DLC.h"
#include "content/pack/Columns.h"
#include "economy/Card.h"
#include "platform/data/Json.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/cards/SpellComponent.h"
#include "rules/state/content/GameMode.h"
#include "rules/state/map/Map.h"
#include "rules/state/pieces/Building.h"
#include "rules/state/pieces/Effect.h"
#include "rules/state/pieces/Unit.h"

namespace quill {
namespace {

using Names = std::set<std::string, std::less<>>;

Names columnsOf(std::string_view table) {
    const auto& tables = pack::contentTables();
    const auto form = std::ranges::find(tables, table, &pack::TableForm::name);
    Names names;
    if (form == tables.end()) return names;
    for (const auto& column : form->columns) names.emplace(column.name);
    return names;
}

template <class Record>
Names fieldsOf() {
    Names names;
    for (const auto& [name, value] : Record().save()) names.emplace(name);
    return names;
}

std::string without(const Names& all, const Names& known) {
    std::string rest;
    for (const std::string& name : all) {
        if (!known.contains(name)) rest += name + " ";
    }
    return rest;
}

// A column that nobody reads, or a field that no table fills, is a slip in one of the two.
TEST(ContentRecords, ReadWhatTheTablesHold) {
    const struct {
        const char* table;
        Names fields;
        const char* columnsReadElsewhere = "";
        const char* fieldsFilledElsewhere = "";
    } rows[] = {
        {"Unit", fieldsOf<Unit>(), "", "synergy_bonus_effect synergy_bonus_type "},
        {"Building", fieldsOf<Building>(), "",
         "action_count armor heal movement_count synergy_bonus_effect synergy_bonus_type "},
        {"Spell", fieldsOf<Spell>(), "component "},
        {"SpellComponent", fieldsOf<SpellComponent>()},
        {"Effect", fieldsOf<Effect>()},
        {"Map", fieldsOf<Map>()},
        {"Card", fieldsOf<Card>()},
        {"Team", fieldsOf<Team>(), "gift "},
        {"GameMode", fieldsOf<GameMode>(),
         "exclude_crusaders exclude_druids exclude_ninjas exclude_pirates exclude_vikings "
         "exclude_warlocks "},
        {"DefaultDeck", fieldsOf<DefaultDeck>()},
        {"DLC", fieldsOf<DLC>()},
        {"MetaGameConfig", fieldsOf<MetaGameConfig>()},
    };
    Names tables;
    for (const auto& table : pack::contentTables()) tables.emplace(table.name);
    for (const auto& row : rows) {
        SCOPED_TRACE(row.table);
        const Names columns = columnsOf(row.table);
        EXPECT_EQ(without(columns, row.fields), row.columnsReadElsewhere);
        EXPECT_EQ(without(row.fields, columns), row.fieldsFilledElsewhere);
        tables.erase(row.table);
    }
    // The server's, those of single values, and those of the shop and the tournaments.
    EXPECT_EQ(without(tables, {}),
              "CardBundleItem CardGroup CustomCastle DailyDeal Economy GameConfig Level "
              "Localization Pack PackOdds Quest Ranks Scenario SpecialEvent Store StoreEvent "
              "TournamentEvent TournamentMode TournamentPrize ");
}

}  // namespace
}  // namespace quill
