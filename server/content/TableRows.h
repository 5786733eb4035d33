#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/Received.h"

namespace quill {
class ServerLoaded;
}

namespace server {

/// The rows of a content table, none when there is no such table. They last as long as the tables.
std::vector<quill::Received> rowsOf(const json::object& tables, std::string_view table);

/// The same as records that read themselves.
template <class Row>
std::vector<Row> loadRows(const json::object& tables, std::string_view table) {
    std::vector<Row> rows;
    for (const quill::Received& row : rowsOf(tables, table)) rows.emplace_back().load(row.values());
    return rows;
}

/// The names of the rows that have the flag.
std::vector<std::string> namesWith(const json::object& tables, std::string_view table,
                                   std::string_view flag);

/// The row of that name; null when there is none.
const json::object* findRow(const json::object& tables, std::string_view table,
                            std::string_view name);

/// Fills the record from a table that has one row.
void loadOnlyRow(const json::object& tables, std::string_view table, quill::ServerLoaded& record);

}  // namespace server
