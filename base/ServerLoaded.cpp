/*
 * Converts loosely typed JSON values to plain ones and moves whole records in and out of JSON. A
 * record's fields() hands its fields by name to a visitor: load() passes one that looks each name
 * up in the data and converts what it finds, save() one that collects the fields in a new object.
 * Loading therefore merges into what the record already holds.
 */
#include "base/ServerLoaded.h"

#include <limits>

#include "platform/data/Json.h"
#include "platform/data/Numbers.h"

namespace quill {

// Texts are compared exactly, so the text "true" gives false though the JSON value true gives
// true. The number 2 gives false as well.
bool toFlag(const json::value& value) {
    if (const auto* text = value.if_string()) {
        return *text == "1" || *text == "TRUE" || *text == "yes";
    }
    if (const bool* flag = value.if_bool()) return *flag;
    return value.is_number() && value.to_number<double>() == 1;
}

double toReal(const json::value& value) {
    if (value.is_number()) return value.to_number<double>();
    if (const auto* text = value.if_string()) return platform::toNumber(*text);
    if (const bool* flag = value.if_bool()) return *flag;
    // Null counts as 0, but a list or an object has no number and gives NaN.
    return value.is_null() ? 0 : std::numeric_limits<double>::quiet_NaN();
}

std::int32_t toWhole(const json::value& value) { return platform::toInt32(toReal(value)); }

std::string toPlainText(const json::value& value) {
    if (const auto* text = value.if_string()) return std::string(*text);
    // Other kinds are written as JSON, so true becomes "true" and a list keeps its brackets.
    return value.is_null() ? std::string() : platform::writeJson(value);
}

json::value textOrNull(std::string_view text) {
    return text.empty() ? json::value() : json::value(text);
}

// Unlike toFlag(), this takes the texts "0" and "false" as there, and an empty list or object too.
bool isSomething(const json::value& value) {
    if (const auto* text = value.if_string()) return !text->empty();
    if (const bool* flag = value.if_bool()) return *flag;
    return value.is_number() ? platform::isOn(value.to_number<double>()) : !value.is_null();
}

namespace {

// Fills fields from one JSON object. It keeps only a reference to the data, so it must not outlive
// it; load() uses it up within one call.
class Reader : public Fields {
public:
    explicit Reader(const json::object& data) : data_(data) {}

    void operator()(std::string_view name, bool& field) override { read(name, field, toFlag); }
    void operator()(std::string_view name, std::int32_t& field) override {
        read(name, field, toWhole);
    }
    void operator()(std::string_view name, double& field) override { read(name, field, toReal); }
    void operator()(std::string_view name, std::string& field) override {
        read(name, field, toPlainText);
    }
    void operator()(std::string_view name, std::vector<std::int32_t>& field) override {
        readList(name, field, toWhole);
    }
    void operator()(std::string_view name, std::vector<double>& field) override {
        readList(name, field, toReal);
    }
    void operator()(std::string_view name, std::vector<std::string>& field) override {
        readList(name, field, toPlainText);
    }
    void operator()(std::string_view name, json::value& field) override {
        // The value is taken over unconverted, so a null in the data replaces what the field held.
        if (const auto* value = data_.if_contains(name)) field = *value;
    }
    void operator()(std::string_view name, json::object& field) override {
        const auto* value = data_.if_contains(name);
        if (value && value->is_object()) field = value->get_object();
    }
    void operator()(std::string_view name, json::array& field) override {
        const auto* value = data_.if_contains(name);
        if (value && value->is_array()) field = value->get_array();
    }

private:
    template <class Field, class Convert>
    void read(std::string_view name, Field& field, Convert convert) {
        // Only a missing member keeps the old value. One that is there but null is converted: a
        // number becomes 0, a flag false, a text empty.
        if (const auto* value = data_.if_contains(name)) field = convert(*value);
    }
    // What is no list leaves the field as it was.
    template <class Field, class Convert>
    void readList(std::string_view name, std::vector<Field>& field, Convert convert) {
        const auto* value = data_.if_contains(name);
        if (!value || !value->is_array()) return;
        // The new list replaces the old one, so loading twice doesn't append, and an empty list
        // empties the field.
        field.clear();
        for (const auto& item : value->get_array()) field.push_back(convert(item));
    }

    const json::object& data_;
};

// Collects the visited fields as members of a new object. A name visited twice keeps one member,
// with the later value.
class Writer : public Fields {
public:
    void operator()(std::string_view name, bool& field) override { data[name] = field; }
    void operator()(std::string_view name, std::int32_t& field) override { data[name] = field; }
    void operator()(std::string_view name, double& field) override { data[name] = field; }
    void operator()(std::string_view name, std::string& field) override { data[name] = field; }
    void operator()(std::string_view name, std::vector<std::int32_t>& field) override {
        data[name] = json::array(field.begin(), field.end());
    }
    void operator()(std::string_view name, std::vector<double>& field) override {
        data[name] = json::array(field.begin(), field.end());
    }
    void operator()(std::string_view name, std::vector<std::string>& field) override {
        auto& list = data[name].emplace_array();
        for (const auto& text : field) list.emplace_back(text);
    }
    void operator()(std::string_view name, json::value& field) override { data[name] = field; }
    void operator()(std::string_view name, json::object& field) override { data[name] = field; }
    void operator()(std::string_view name, json::array& field) override { data[name] = field; }

    json::object data;
};

}  // namespace

void ServerLoaded::load(const json::object& data) {
    Reader reader(data);
    fields(reader);
}

// Here fields() runs on a record that may be const, so an override must only hand its fields over
// and change nothing itself.
json::object ServerLoaded::save() const {
    Writer writer;
    // The writer changes nothing; one list of fields serves both ways.
    const_cast<ServerLoaded*>(this)->fields(writer);
    // A member of a local object isn't moved by itself on return; without std::move the whole
    // object would be copied.
    return std::move(writer.data);
}

}  // namespace quill
