#pragma once

#include <boost/describe/class.hpp>
#include <boost/describe/members.hpp>
#include <boost/mp11/algorithm.hpp>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "base/TextMap.h"
#include "platform/data/Geometry.h"
#include "platform/data/Numbers.h"
#include "platform/data/Xml.h"

namespace quill {

// What an attribute says, as a value of the field's kind.
inline void readAttribute(std::string_view text, std::string& field) { field = text; }
inline void readAttribute(std::string_view text, std::int32_t& field) {
    field = platform::toInt32(platform::toNumber(text));
}
inline void readAttribute(std::string_view text, double& field) {
    const double number = platform::toNumber(text);
    field = number == number ? number : 0;
}
/// Only "1" is true.
inline void readAttribute(std::string_view text, bool& field) { field = text == "1"; }
inline void readAttribute(std::string_view text, platform::Point& field) {
    const std::size_t comma = std::min(text.find(','), text.size());
    readAttribute(text.substr(0, comma), field.x);
    readAttribute(text.substr(std::min(comma + 1, text.size())), field.y);
}

/// The elements of one name in an XML table that comes with the game, in its order. Each attribute
/// fills the field of its name. What an element doesn't say stays as it is in `blank`, and so does
/// a scale of 0.
template <class Row>
std::vector<Row> readRows(const platform::XmlElement& table, std::string_view name,
                          const Row& blank = {}) {
    std::vector<Row> rows;
    for (const platform::XmlElement& element : table.children) {
        if (element.name != name) continue;
        Row& row = rows.emplace_back(blank);
        using Columns = boost::describe::describe_members<Row, boost::describe::mod_public>;
        boost::mp11::mp_for_each<Columns>([&](auto column) {
            const std::string_view text = element.attribute(column.name);
            const bool isNoScale =
                column.name == std::string_view("scale") && platform::toNumber(text) == 0;
            if (!text.empty() && !isNoScale) readAttribute(text, row.*column.pointer);
        });
    }
    return rows;
}

/// A packaged table whose rows are found by their name. `Row::ELEMENT` names them in the file.
template <class Row>
class PackagedTable {
public:
    void load(const platform::XmlElement& table) {
        for (Row& row : readRows<Row>(table, Row::ELEMENT)) rows_[row.name] = std::move(row);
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
