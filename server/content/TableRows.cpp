#include "server/content/TableRows.h"

#include "base/ServerLoaded.h"
#include "platform/data/Json.h"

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

}  // namespace server
