#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/data/JsonFwd.h"

namespace quill {

/// Visits the fields of a record by name. A record lists them once, in its fields(); reading,
/// writing and comparing are visitors.
class Fields {
public:
    virtual ~Fields() = default;

    virtual void operator()(std::string_view name, bool& field) = 0;
    virtual void operator()(std::string_view name, std::int32_t& field) = 0;
    virtual void operator()(std::string_view name, double& field) = 0;
    virtual void operator()(std::string_view name, std::string& field) = 0;
    virtual void operator()(std::string_view name, std::vector<std::int32_t>& field) = 0;
    virtual void operator()(std::string_view name, std::vector<double>& field) = 0;
    virtual void operator()(std::string_view name, std::vector<std::string>& field) = 0;
    /// Lists of lists, maps and all that has no plain form, as they came.
    virtual void operator()(std::string_view name, json::value& field) = 0;
    virtual void operator()(std::string_view name, json::object& field) = 0;
    virtual void operator()(std::string_view name, json::array& field) = 0;
};

/// A record that is filled from JSON of the servers or of the content by the names of its fields.
/// Members without a field are ignored; fields without a member keep their values.
///
/// A flag is true only for 1, "1", true, "TRUE" and "yes"; a whole number is cut toward zero; a
/// number for a text field becomes its decimal text.
class ServerLoaded {
public:
    virtual ~ServerLoaded() = default;

    virtual void load(const json::object& data);
    /// The record as JSON, its members in the order of the fields.
    virtual json::object save() const;

protected:
    virtual void fields(Fields& field) = 0;
};

/// The conversions of the rules above, for values that lie in no record.
bool toFlag(const json::value& value);
std::int32_t toWhole(const json::value& value);
double toReal(const json::value& value);
std::string toPlainText(const json::value& value);
/// The other way round for texts that may be missing: null for an empty one.
json::value textOrNull(std::string_view text);

/// Where no such rule holds: whether the value is there at all, and not false, 0 or "".
bool isSomething(const json::value& value);

}  // namespace quill
