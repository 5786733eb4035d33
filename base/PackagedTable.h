#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "base/TextMap.h"
#include "platform/data/Numbers.h"
#include "platform/data/Xml.h"

namespace quill {

/// One row of an XML table that comes with the game. What a row doesn't say reads as empty text, 0
/// or false.
class PackagedRow {
public:
    explicit PackagedRow(const platform::XmlElement& element) : element_(element) {}

    std::string text(std::string_view name) const { return std::string(element_.attribute(name)); }
    std::int32_t whole(std::string_view name) const {
        return platform::toInt32(platform::toNumber(element_.attribute(name)));
    }
    double real(std::string_view name, double otherwise = 0) const {
        const std::string_view value = element_.attribute(name);
        const double number = platform::toNumber(value);
        return value.empty() ? otherwise : number == number ? number : 0;
    }
    /// A factor: 1 when there is none.
    double scale() const {
        const double scale = real("scale");
        return scale == 0 ? 1 : scale;
    }
    /// Only "1" is true.
    bool flag(std::string_view name) const { return element_.attribute(name) == "1"; }

private:
    const platform::XmlElement& element_;
};

/// Calls the function for each row of the name, in the table's order.
template <class Function>
void forEachRow(const platform::XmlElement& table, std::string_view name, Function function) {
    for (const platform::XmlElement& child : table.children) {
        if (child.name == name) function(PackagedRow(child));
    }
}

/// A packaged table whose rows are found by their name. `Row::ELEMENT` names them in the file; a
/// row reads itself.
template <class Row>
class PackagedTable {
public:
    void load(const platform::XmlElement& table) {
        forEachRow(table, Row::ELEMENT,
                   [this](const PackagedRow& row) { rows_[row.text("name")] = Row::read(row); });
    }
    /// Null for a name without a row.
    const Row* getData(std::string_view name) const {
        const auto found = rows_.find(name);
        return found == rows_.end() ? nullptr : &found->second;
    }

private:
    TextMap<Row> rows_;
};

}  // namespace quill
