#include "content/pack/ContentCheck.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "content/pack/Source.h"

namespace pack {

namespace json = boost::json;

namespace {

constexpr std::string_view FOIL = "__shiny_";

bool isWhole(const std::string& text, double least, double most) {
    const auto number = toNumber(text);
    return number && *number == std::trunc(*number) && *number >= least && *number <= most;
}

/// Whether the text consists of whole numbers in these ranges, with the separator between them.
bool areWholes(std::string_view text, char separator,
               std::initializer_list<std::pair<int, int>> ranges) {
    const auto parts = splitText(text, separator);
    return parts.size() == ranges.size() &&
           std::equal(parts.begin(), parts.end(), ranges.begin(),
                      [](const std::string& part, const std::pair<int, int>& range) {
                          return isWhole(part, range.first, range.second);
                      });
}

/// "2024/5/31", "2024/5/31 18:00" or "2024/5/31 18:00:00"; without the year it comes round.
bool isDate(std::string_view text) {
    const auto parts = splitText(text, ' ');
    return !parts.empty() && parts.size() <= 2 &&
           (areWholes(parts[0], '/', {{1970, 2100}, {1, 12}, {1, 31}}) ||
            areWholes(parts[0], '/', {{1, 12}, {1, 31}})) &&
           (parts.size() == 1 || areWholes(parts[1], ':', {{0, 23}, {0, 59}}) ||
            areWholes(parts[1], ':', {{0, 23}, {0, 59}, {0, 59}}));
}

/// A tile, or two that are the corners of a rectangle. All numbers have two digits.
bool isZone(const std::string& text) {
    const auto tiles = splitText(text, '|');
    const auto isTile = [](const std::string& tile) {
        return areWholes(tile, ',', {{12, 20}, {10, 14}});
    };
    if (tiles.empty() || tiles.size() > 2 || !std::all_of(tiles.begin(), tiles.end(), isTile))
        return false;
    const std::string &first = tiles.front(), &last = tiles.back();
    return first.substr(0, 2) <= last.substr(0, 2) && first.substr(3) <= last.substr(3);
}

bool areZones(const std::string& text) {
    const auto zones = splitText(text, '?');
    return !zones.empty() && std::all_of(zones.begin(), zones.end(), isZone);
}

/// A number, or a formula whose result depends on the board.
bool isAmount(const std::string& text) {
    constexpr std::string_view FORMULAS =
        "byType| friendly_unit_count| enemy_unit_count| meleeCast| value_type_owned, "
        "value_type_any, ifHasUnitName, ifHasUnitType,";
    return toNumber(text) || hasWord(FORMULAS, text);
}

}  // namespace

ContentCheck::ContentCheck(const ContentTables& tables) : tables_(tables) {
    for (const auto& [table, rows] : tables)
        for (const ContentRow& row : rows) rows_[table][row.text("name")] = &row;
    if (const auto units = tables.find("Unit"); units != tables.end())
        for (const ContentRow& unit : units->second)
            for (const std::string& type : splitText(unit.text("creatureType"), ','))
                creatureTypes_.insert(type);
    if (const auto texts = tables.find("Localization"); texts != tables.end())
        for (const ContentRow& text : texts->second) textKeys_.insert(text.text("key"));
}

void ContentCheck::fault(const ContentRow& row, const std::string& sentence) {
    faults_.push_back(row.place + ": " + sentence);
}

std::vector<std::string> ContentCheck::faults() {
    for (const auto& [name, rows] : tables_) {
        const auto known = [&](const TableForm& form) { return form.name == name; };
        if (std::none_of(contentTables().begin(), contentTables().end(), known) && !rows.empty())
            fault(rows.front(), fmt::format("the game has no table \"{}\"", name));
    }
    for (const TableForm& form : contentTables()) checkTable(form);
    const auto each = [&](const char* table, void (ContentCheck::*check)(const ContentRow&)) {
        const auto found = tables_.find(table);
        if (found == tables_.end()) return;
        for (const ContentRow& row : found->second) (this->*check)(row);
    };
    each("Unit", &ContentCheck::checkPiece);
    each("Building", &ContentCheck::checkPiece);
    each("Spell", &ContentCheck::checkCard);
    each("SpellComponent", &ContentCheck::checkComponent);
    each("Effect", &ContentCheck::checkEffect);
    each("Card", &ContentCheck::checkCollectible);
    each("DefaultDeck", &ContentCheck::checkDeck);
    each("CardBundleItem", &ContentCheck::checkBundled);
    each("Scenario", &ContentCheck::checkScenario);
    checkTexts();
    checkNeededRows();
    return std::move(faults_);
}

void ContentCheck::checkTable(const TableForm& form) {
    const auto found = tables_.find(form.name);
    if (found == tables_.end()) {
        faults_.push_back(fmt::format("the content has no table \"{}\"", form.name));
        return;
    }
    Names seen;
    for (const ContentRow& row : found->second) {
        const std::string name = row.text("name") + row.text("key");
        if (!name.empty() && !seen.insert(name + '|' + row.text("locale")).second)
            fault(row, fmt::format("there is another \"{}\"", name));
        checkRow(form, row);
    }
    for (const Column& column : form.columns)
        if (column.rule.isNeeded) checkNeeded(form, column.name, found->second);
}

void ContentCheck::checkNeeded(const TableForm& form, std::string_view column,
                               const std::vector<ContentRow>& rows) {
    const auto lacks = [&](const ContentRow& row) { return !row.data.contains(column); };
    // Settings may be spread over several rows; all other rows stand for themselves.
    if (form.name == "GameConfig") {
        if (std::all_of(rows.begin(), rows.end(), lacks))
            faults_.push_back(fmt::format("\"{}\" needs the setting \"{}\"", form.name, column));
        return;
    }
    for (const ContentRow& row : rows)
        if (lacks(row)) fault(row, fmt::format("the row needs a \"{}\"", column));
}

void ContentCheck::checkRow(const TableForm& form, const ContentRow& row) {
    for (const auto& item : row.data) {
        const std::string_view name = item.key();
        const auto column = std::find_if(form.columns.begin(), form.columns.end(),
                                         [&](const Column& one) { return one.name == name; });
        if (column != form.columns.end()) {
            checkColumn(*column, row, item.value());
        } else {
            fault(row, fmt::format("the table \"{}\" has no column \"{}\"", form.name, name));
        }
    }
}

void ContentCheck::checkColumn(const Column& column, const ContentRow& row,
                               const json::value& value) {
    const json::array* list = value.if_array();
    if (column.rule.isList != (list != nullptr)) {
        fault(row, fmt::format("\"{}\" is {} list", column.name, column.rule.isList ? "a" : "no"));
    } else if (list) {
        for (const json::value& item : *list) checkValue(column, row, item);
    } else {
        checkValue(column, row, value);
    }
}

void ContentCheck::checkValue(const Column& column, const ContentRow& row,
                              const json::value& value) {
    const Rule& rule = column.rule;
    const bool isNumber =
        rule.kind == Rule::FLAG || rule.kind == Rule::WHOLE || rule.kind == Rule::REAL;
    if (isNumber != value.is_number()) {
        fault(row, fmt::format("\"{}\" is a {}, not {}", column.name, isNumber ? "number" : "text",
                               json::serialize(value)));
    } else if (isNumber) {
        checkNumber(column.name, rule, row, value.to_number<double>());
    } else {
        const std::string text(value.get_string());
        for (const std::string& part : rule.isJoined ? splitText(text, ',') : std::vector{text})
            checkText(column.name, rule, row, part);
    }
}

void ContentCheck::checkNumber(std::string_view column, const Rule& rule, const ContentRow& row,
                               double number) {
    const double least = rule.kind == Rule::FLAG ? 0 : rule.least;
    const double most = rule.kind == Rule::FLAG ? 1 : rule.most;
    if (number < least || number > most)
        fault(row, fmt::format("\"{}\" is from {} to {}, not {}", column, least, most, number));
    else if (rule.kind != Rule::REAL && number != std::trunc(number))
        fault(row, fmt::format("\"{}\" is a whole number, not {}", column, number));
}

void ContentCheck::checkText(std::string_view column, const Rule& rule, const ContentRow& row,
                             const std::string& text) {
    const auto need = [&](bool good, const char* what) {
        if (!good) fault(row, fmt::format("\"{}\" is {}, not \"{}\"", column, what, text));
    };
    switch (rule.kind) {
        case Rule::DATE:
            return need(isDate(text), "a date such as 2024/5/31 18:00:00");
        case Rule::ZONE:
            return need(isZone(text), "a zone of the board such as 12,10|13,14");
        case Rule::ZONES:
            return need(areZones(text), "a list of zones such as 14,12?12,10|13,14");
        case Rule::WORDS:
            return need(hasWord(rule.allowed, text),
                        fmt::format("one of {}", rule.allowed).c_str());
        case Rule::AMOUNT:
            return need(isAmount(text) || hasWord(rule.allowed, text), "an amount");
        case Rule::COPIES:
            return need(areCopies(text), "a card and how many, such as squire,3");
        case Rule::REWARD:
            return need(isReward(text), "a reward such as cardPoints,50 or pack,booster_pack");
        case Rule::NAME:
            if (!exists(rule.allowed, text))
                fault(row, fmt::format("\"{}\" names \"{}\", which is in no table {}", column, text,
                                       rule.allowed));
            return;
        default:
            return;
    }
}

const ContentRow* ContentCheck::find(std::string_view tables, std::string_view name) const {
    if (name.starts_with(FOIL)) name.remove_prefix(FOIL.size());
    for (const std::string& table : splitText(tables, ' ')) {
        const auto rows = rows_.find(table);
        if (rows == rows_.end()) continue;
        const auto row = rows->second.find(name);
        if (row != rows->second.end()) return row->second;
    }
    return nullptr;
}

}  // namespace pack
