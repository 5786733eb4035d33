#include <algorithm>
#include <set>

#include "content/pack/Columns.h"
#include "content/pack/ContentTables.h"

namespace pack {

namespace {

constexpr int YEARS = 5;

/// Whether the column holds a day without a year, such as "5/31".
bool comesRound(const Column& column, const ContentRow& row) {
    return column.rule.kind == Rule::DATE && std::ranges::count(row.text(column.name), '/') == 1;
}

ContentRow inYear(const TableForm& form, ContentRow row, int year) {
    for (const Column& column : form.columns) {
        if (comesRound(column, row))
            row.data[column.name] = std::to_string(year) + '/' + row.text(column.name);
    }
    row.data["name"] = row.text("name") + '_' + std::to_string(year);
    return row;
}

}  // namespace

ContentTables withYears(ContentTables tables, int thisYear) {
    // What began in the last days of a year may go on in the next one.
    const int first = thisYear - 1;
    std::set<std::string> names;
    for (const TableForm& form : contentTables()) {
        std::vector<ContentRow> rows;
        for (const ContentRow& row : tables[std::string(form.name)]) {
            const auto isDated = [&](const Column& column) { return comesRound(column, row); };
            if (std::ranges::none_of(form.columns, isDated)) {
                rows.push_back(row);
                continue;
            }
            names.insert(row.text("name"));
            for (int year = first; year < first + YEARS; ++year)
                rows.push_back(inYear(form, row, year));
        }
        tables[std::string(form.name)] = std::move(rows);
    }
    // What is said about them holds in all years.
    std::vector<ContentRow>& texts = tables["Localization"];
    for (std::size_t i = 0, count = texts.size(); i < count; ++i) {
        const std::string key = texts[i].text("key");
        if (!names.contains(key.substr(key.rfind('.') + 1))) continue;
        for (int year = first; year < first + YEARS; ++year) {
            ContentRow text = texts[i];
            text.data["key"] = key + '_' + std::to_string(year);
            texts.push_back(std::move(text));
        }
    }
    return tables;
}

}  // namespace pack
