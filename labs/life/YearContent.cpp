#include "labs/life/YearContent.h"

#include "content/pack/ContentTables.h"
#include "tests/support/Rules.h"

namespace lab {

json::object yearContent() {
    constexpr int FIRST = 2023;  // in which clients begin that have no date of their own
    json::object content = {{"locale", "__all"}};
    const auto tables = pack::readContentTables(test::contentFolder() / "game");
    for (const auto& [name, rows] : pack::withYears(tables, FIRST)) {
        json::array& list = content[name].emplace_array();
        for (const pack::ContentRow& row : rows) list.emplace_back(row.data);
    }
    return content;
}

}  // namespace lab
