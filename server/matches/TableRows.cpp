/*
 * Finds a row of a content table by its name, and writes out card lists with counts as one entry
 * for each card.
 */
#include "server/matches/TableRows.h"

#include <algorithm>

#include "base/JsonLists.h"
#include "platform/data/Numbers.h"

namespace server {

const json::object* findRow(const json::object& tables, std::string_view table,
                            std::string_view name) {
    const json::value& rows = platform::member(tables, table);
    if (!rows.is_array()) return nullptr;
    for (const json::value& row : rows.get_array()) {
        // The first row of that name wins; if it isn't an object, the result is null as well.
        if (quill::toPlainText(platform::member(row, "name")) == name) return row.if_object();
    }
    return nullptr;
}

std::vector<std::string> readCards(const json::value& list) {
    return readCards(quill::readTexts(list));
}

std::vector<std::string> readCards(const std::vector<std::string>& entries) {
    std::vector<std::string> cards;
    for (const std::string& entry : entries) {
        const auto comma = entry.find(',');
        const int count = comma == entry.npos ? 1 : platform::toInt32(entry.substr(comma + 1));
        // "squire,3" adds three entries and "squire" one. A count below 0 is raised to 0, since
        // insert() would take it for a huge number.
        cards.insert(cards.end(), std::max(count, 0), entry.substr(0, comma));
    }
    return cards;
}

}  // namespace server
