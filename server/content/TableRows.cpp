#include "server/content/TableRows.h"

#include <algorithm>

#include "base/ServerLoaded.h"
#include "platform/data/Json.h"
#include "platform/data/Numbers.h"

namespace server {

std::vector<quill::Received> rowsOf(const json::object& tables, std::string_view table) {
    const std::shared_ptr<const json::object> borrowed(std::shared_ptr<void>(), &tables);
    return quill::Received(borrowed).records(table);
}

std::vector<std::string> namesWith(const json::object& tables, std::string_view table,
                                   std::string_view flag) {
    std::vector<std::string> names;
    for (const quill::Received& row : rowsOf(tables, table)) {
        if (row.flag(flag)) names.push_back(row.text("name"));
    }
    return names;
}

const json::object* findRow(const json::object& tables, std::string_view table,
                            std::string_view name) {
    const json::value& rows = platform::member(tables, table);
    if (!rows.is_array()) return nullptr;
    for (const json::value& row : rows.get_array()) {
        if (quill::toPlainText(platform::member(row, "name")) == name) return row.if_object();
    }
    return nullptr;
}

void loadOnlyRow(const json::object& tables, std::string_view table, quill::ServerLoaded& record) {
    const auto rows = rowsOf(tables, table);
    if (!rows.empty()) record.load(rows.front().values());
}

std::vector<std::string> readCards(const std::vector<std::string>& entries) {
    std::vector<std::string> cards;
    for (const std::string& entry : entries) {
        const auto comma = entry.find(',');
        const int count = comma == entry.npos ? 1 : platform::toInt32(entry.substr(comma + 1));
        cards.insert(cards.end(), std::max(count, 0), entry.substr(0, comma));
    }
    return cards;
}

}  // namespace server
