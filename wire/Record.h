#pragma once

#include <algorithm>
#include <boost/describe/class.hpp>
#include <boost/describe/members.hpp>
#include <boost/mp11/algorithm.hpp>
#include <boost/pfr/tuple_size.hpp>
#include <concepts>
#include <cstddef>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "base/JsonLists.h"
#include "base/Received.h"
#include "platform/data/Json.h"

/// A message is a plain record: ROUTE is its name, and its fields are called as on the way.
///
///     struct GetMatch {
///         static constexpr const char* ROUTE = "getMatch";
///         std::string matchId;
///     };
///     BOOST_DESCRIBE_STRUCT(GetMatch, (), (matchId))
///
/// Who reads one gets a value of the field's own kind, whatever came, and the one that the record
/// begins with when nothing did. Only an optional field tells the difference, and only that can be
/// left out of a message. The fields travel in the order of the list.
namespace wire {

template <std::size_t LENGTH>
struct Name {
    consteval Name(const char (&from)[LENGTH]) { std::copy_n(from, LENGTH, text); }
    char text[LENGTH];
};

/// A message without fields, or one whose fields are others' matter.
template <Name NAME, class AnswerRecord = void>
struct Bare {
    static constexpr const char* ROUTE = NAME.text;
    using Answer = AnswerRecord;
};

/// Goes as null when it is empty.
struct TextOrNull : std::string {
    using std::string::string;
    TextOrNull(std::string text) : std::string(std::move(text)) {}
};

/// Is left out when it is empty.
struct TextIfAny : std::string {
    using std::string::string;
    TextIfAny(std::string text) : std::string(std::move(text)) {}
};

/// Is on for whatever is there, but not for false, 0 and an empty text.
struct Switch {
    constexpr Switch(bool isOn = false) : isOn(isOn) {}
    constexpr operator bool() const { return isOn; }
    bool isOn;
};

template <class Type>
concept IsRecord = std::is_aggregate_v<Type> && std::is_class_v<Type>;
template <class Type>
concept IsMessage = IsRecord<Type> && requires {
    Type::ROUTE;
};

/// A message that is answered by another one, which it names.
template <class Type>
concept IsQuestion = IsMessage<Type> && IsMessage<typename Type::Answer>;
/// Where several questions have one record as their answer, each names the route on which it comes.
template <IsQuestion Question>
constexpr const char* answerRoute() {
    if constexpr (requires { Question::ANSWER_ROUTE; }) {
        return Question::ANSWER_ROUTE;
    } else {
        return Question::Answer::ROUTE;
    }
}
/// What there is to read in an answer: its record, or all of it.
template <IsQuestion Question>
using AnswerTo = std::conditional_t<std::is_empty_v<typename Question::Answer>, quill::Received,
                                    typename Question::Answer>;

template <class Record, class Visit>
void eachField(Record& record, Visit visit) {
    if constexpr (!std::is_empty_v<Record>) {
        using Fields = boost::describe::describe_members<Record, boost::describe::mod_public>;
        static_assert(boost::mp11::mp_size<Fields>::value == boost::pfr::tuple_size_v<Record>,
                      "the list below the record lacks a field");
        boost::mp11::mp_for_each<Fields>(
            [&](auto field) { visit(field.name, record.*field.pointer); });
    }
}

template <IsRecord Record>
Record read(const quill::Received& message);
template <IsRecord Record>
json::object write(Record record);

// ---- One field ----

inline void readField(const quill::Received& from, std::string_view name, bool& field) {
    field = from.flag(name);
}
inline void readField(const quill::Received& from, std::string_view name, Switch& field) {
    field = quill::isSomething(from.at(name));
}
inline void readField(const quill::Received& from, std::string_view name, std::int32_t& field) {
    field = from.whole(name);
}
inline void readField(const quill::Received& from, std::string_view name, std::int64_t& field) {
    field = from.whole(name);
}
inline void readField(const quill::Received& from, std::string_view name, double& field) {
    field = from.number(name);
}
inline void readField(const quill::Received& from, std::string_view name, std::string& field) {
    field = from.text(name);
}
inline void readField(const quill::Received& from, std::string_view name, json::value& field) {
    field = from.at(name);
}
inline void readField(const quill::Received& from, std::string_view name, json::object& field) {
    field = from.record(name).values();
}
inline void readField(const quill::Received& from, std::string_view name, json::array& field) {
    if (const auto* list = from.at(name).if_array()) field = *list;
}
inline void readField(const quill::Received& from, std::string_view name,
                      std::vector<json::object>& field) {
    for (const quill::Received& each : from.records(name)) field.push_back(each.values());
}
inline void readField(const quill::Received& from, std::string_view name,
                      std::vector<std::int32_t>& field) {
    field = quill::readWholes(from.at(name));
}
inline void readField(const quill::Received& from, std::string_view name,
                      std::vector<bool>& field) {
    field = quill::readList<bool>(from.at(name), quill::toFlag);
}
inline void readField(const quill::Received& from, std::string_view name,
                      std::vector<std::string>& field) {
    field = from.texts(name);
}
/// A map by name.
template <class Value>
void readField(const quill::Received& from, std::string_view name,
               quill::OrderedMap<Value>& field) {
    const quill::Received map = from.record(name);
    for (const auto& [key, value] : map.values()) readField(map, key, field[key]);
}
template <IsRecord Record>
void readField(const quill::Received& from, std::string_view name, Record& field) {
    field = read<Record>(from.record(name));
}
template <IsRecord Record>
void readField(const quill::Received& from, std::string_view name, std::vector<Record>& field) {
    for (const quill::Received& each : from.records(name)) field.push_back(read<Record>(each));
}
template <class Field>
void readField(const quill::Received& from, std::string_view name, std::optional<Field>& field) {
    readField(from, name, field.emplace());
}
// A text is no list, not even an empty one.
template <class Item>
void readField(const quill::Received& from, std::string_view name,
               std::optional<std::vector<Item>>& field) {
    if (from.at(name).is_array()) readField(from, name, field.emplace());
}

template <class Field>
void writeField(json::object& to, std::string_view name, Field field) {
    to[name] = std::move(field);
}
inline void writeField(json::object& to, std::string_view name, TextOrNull field) {
    to[name] = quill::textOrNull(field);
}
inline void writeField(json::object& to, std::string_view name, Switch field) {
    to[name] = field.isOn;
}
inline void writeField(json::object& to, std::string_view name, TextIfAny field) {
    if (!field.empty()) to[name] = field;
}
template <IsRecord Record>
void writeField(json::object& to, std::string_view name, Record field) {
    to[name] = write(std::move(field));
}
template <class Item>
void writeField(json::object& to, std::string_view name, std::vector<Item> field) {
    json::array& list = to[name].emplace_array();
    list.reserve(field.size());
    for (auto&& item : field) {
        if constexpr (IsRecord<Item>) {
            list.push_back(write(std::move(item)));
        } else {
            list.emplace_back(Item(std::move(item)));
        }
    }
}
template <class Value>
void writeField(json::object& to, std::string_view name, quill::OrderedMap<Value> field) {
    json::object& map = to[name].emplace_object();
    for (auto& [key, value] : field) writeField(map, key, std::move(value));
}
template <class Field>
void writeField(json::object& to, std::string_view name, std::optional<Field> field) {
    if (field) writeField(to, name, std::move(*field));
}

// ---- All of them ----

template <IsRecord Record>
Record read(const quill::Received& message) {
    Record record;
    eachField(record, [&](const char* name, auto& field) {
        if (message.has(name)) readField(message, name, field);
    });
    return record;
}

template <std::same_as<quill::Received> Whole>
Whole read(const quill::Received& message) {
    return message;
}

template <IsRecord Record>
Record read(const json::object& message) {
    // Only for a look at it: nobody owns it through this.
    return read<Record>(
        quill::Received(std::shared_ptr<const json::object>(std::shared_ptr<void>(), &message)));
}

/// Adds the fields to what is there already.
template <IsRecord Record>
void write(Record record, json::object& to) {
    eachField(record,
              [&](const char* name, auto& field) { writeField(to, name, std::move(field)); });
}

template <IsRecord Record>
json::object write(Record record) {
    json::object message;
    write(std::move(record), message);
    return message;
}

}  // namespace wire
