/*
 * Turns JSON arrays and objects into vectors, shared records and ordered maps, and such containers
 * back into JSON. The readers check the kind of the whole value first, then leave each item to the
 * conversion passed in or to the record's own load(). The writers check no kinds and keep the
 * order of their input.
 */
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "base/OrderedMap.h"
#include "base/ServerLoaded.h"
#include "platform/data/Json.h"

namespace quill {

// The lists and maps of a match's state. What is no list or map gives an empty one.

template <class Value, class Read>
std::vector<Value> readList(const json::value& list, Read read) {
    std::vector<Value> values;
    if (!list.is_array()) return values;
    values.reserve(list.get_array().size());
    // An item of the wrong kind is converted, not dropped, so positions hold: [4, null, 7] read
    // with toWhole gives 4, 0, 7.
    for (const json::value& item : list.get_array()) values.push_back(read(item));
    return values;
}

inline std::vector<std::string> readTexts(const json::value& list) {
    return readList<std::string>(list, toPlainText);
}
inline std::vector<std::int32_t> readWholes(const json::value& list) {
    return readList<std::int32_t>(list, toWhole);
}

/// Records that are shared; empty entries are skipped.
template <class Record, class Shared = Record>
std::vector<std::shared_ptr<Shared>> readRecords(const json::value& list) {
    std::vector<std::shared_ptr<Shared>> records;
    if (!list.is_array()) return records;
    for (const json::value& item : list.get_array()) {
        // Skipping shifts the positions: [{}, null, {"id": 5}] gives one record, at index 0.
        if (!item.is_object() || item.get_object().empty()) continue;
        auto record = std::make_shared<Record>();
        record->load(item.get_object());
        records.push_back(std::move(record));
    }
    return records;
}

template <class Value, class Read>
OrderedMap<Value> readMap(const json::value& map, Read read) {
    OrderedMap<Value> values;
    if (!map.is_object()) return values;
    for (const auto& [key, value] : map.get_object()) values[key] = read(value);
    return values;
}

template <class List>
json::array writeRecords(const List& records) {
    json::array list;
    // Entries are dereferenced without a check, so the list must hold no null pointers.
    for (const auto& record : records) list.push_back(record->save());
    return list;
}

template <class List>
json::array writeList(const List& values) {
    return json::array(values.begin(), values.end());
}

template <class Value, class Write = std::identity>
json::object writeMap(const OrderedMap<Value>& values, Write write = {}) {
    json::object map;
    for (const auto& [key, value] : values) map[key] = write(value);
    return map;
}

}  // namespace quill
