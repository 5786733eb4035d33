#pragma once

#include <boost/json.hpp>
#include <filesystem>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace pack {

/// A row of a content table, and where it stands.
struct ContentRow {
    boost::json::object data;
    std::string place;  // "file:line"

    /// The column as text; empty when it is absent or holds something else.
    std::string text(std::string_view column) const;
    /// The texts of a column that holds a list.
    std::vector<std::string> list(std::string_view column) const;
};

/// All tables of a content version, by name.
using ContentTables = std::map<std::string, std::vector<ContentRow>, std::less<>>;

/// Reads `TABLE.json` files, each a list of rows, and the texts of `texts/LOCALE.xml`.
ContentTables readContentTables(const std::filesystem::path& folder);

/// Rows that name days without a year, such as "starts": "5/31", come round: each stands once for
/// every year from the last one on, with the year behind its name, for some years.
ContentTables withYears(ContentTables tables, int thisYear);

/// Whom the unit or building looks like: itself, or another one.
std::string figureOf(const ContentTables& tables, const std::string& piece);

std::vector<std::string> splitText(std::string_view text, char separator);

/// Whether the word is one of those that blanks separate. One that ends in "|", ":", "," or "_"
/// stands for all that begin so.
bool hasWord(std::string_view words, std::string_view word);

}  // namespace pack
