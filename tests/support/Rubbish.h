/*
 * Turns well-formed messages into damaged ones, for tests of how a receiver copes. First
 * remember() is fed with real messages and files their plain values under the names of their
 * fields; then spoil() changes a message in place. A change walks down at random, and at its end
 * drops, copies, swaps or replaces something. Replacements come either from the values seen under
 * the same name or from a fixed set of awkward ones. All choices come from one seeded generator,
 * so a failing run can be repeated with its seed and the same calls.
 */
#pragma once

#include <cstdint>
#include <limits>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "platform/data/Json.h"
#include "platform/data/Random.h"

namespace test {

/// Changes messages bit by bit, as a broken or ill-willed sender would. It remembers what it has
/// seen in each field, so that much of what it says is nearly right.
class Rubbish {
public:
    explicit Rubbish(std::uint64_t seed) : dice_(seed) {}

    // Items of a list keep the name of the list. From {"units": [{"x": 3}, 5]} the 3 goes under
    // "x" and the 5 under "units".
    void remember(const json::value& seen, std::string_view name = {}) {
        if (const auto* object = seen.if_object()) {
            for (const auto& [key, value] : *object) remember(value, key);
        } else if (const auto* list = seen.if_array()) {
            for (const json::value& item : *list) remember(item, name);
        } else {
            auto& values = seen_[std::string(name)];
            // Once a field has 40 values, a new one takes the place of a random old one, so memory
            // stays bounded and later messages still count.
            if (values.size() < MOST_SEEN) return values.push_back(seen);
            values[dice_.below(values.size())] = seen;
        }
    }

    /// One to three changes anywhere inside, but never of the route.
    void spoil(json::object& message) {
        // Each round starts again from the top. It may come to nothing, for instance when it lands
        // on the route or in an empty object.
        for (std::size_t changes = 1 + dice_.below(3); changes > 0; --changes) change(message);
    }

    json::value anything() {
        // Static, so the big values are built once; the caller receives a copy that it may change.
        static const json::value VALUES[] = {
            nullptr,
            true,
            false,
            0,
            -1,
            1.5,
            1e300,
            std::numeric_limits<std::int32_t>::max(),
            std::numeric_limits<std::int32_t>::min(),
            std::numeric_limits<std::int64_t>::max(),
            std::numeric_limits<std::int64_t>::min(),
            std::numeric_limits<std::uint64_t>::max(),
            "",
            " ",
            "-1",
            "NaN",
            "Infinity",
            "1e999",
            "99999999999999999999",
            "null",
            "__all",
            "constructor",
            "../../server.db",
            "'; DROP TABLE accounts; --",
            "%s%n{}{0}",
            "<b>&amp;</b>,|:;",
            "\xF0\x9F\x90\x87\xE2\x80\xAE\xCC\x81",
            json::string("a\0b", 3),
            json::string(5'000, 'x'),
            json::array(),
            json::array{nullptr, -1, "", json::array(), json::object()},
            json::array(300, 1),
            json::object(),
            json::object{{"", nullptr}, {"length", -1}},
            nested(),
        };
        return VALUES[dice_.below(std::size(VALUES))];
    }

private:
    static constexpr std::size_t MOST_SEEN = 40;

    static json::value nested() {
        json::value value = 1;
        // Each round wraps the value in an object and an array, so fifty rounds nest it a hundred
        // levels deep.
        for (int i = 0; i < 50; ++i) value = json::array{json::object{{"a", value}}};
        return value;
    }

    void change(json::object& object) {
        if (object.empty()) return;
        auto& [key, value] = *(object.begin() + std::ptrdiff_t(dice_.below(object.size())));
        if (key == "route") return;
        // Two times in three an object or a list is entered; else it is treated as a whole. So it
        // is dropped 1 time in 15 (a third of a fifth) and replaced 4 times in 15. A plain value
        // is dropped 1 time in 5.
        if (dice_.below(3) > 0) {
            if (value.is_object()) return change(value.get_object());
            if (value.is_array()) return change(value.get_array(), key);
        }
        // The key is copied first, since the original belongs to the entry that is erased.
        if (dice_.below(5) == 0) return platform::eraseKey(object, std::string(key));
        replace(value, key);
    }

    void change(json::array& list, std::string_view name) {
        // There is nothing to choose from in an empty list, and below() would be asked for a
        // number under 0.
        if (list.empty()) return list.push_back(anything());
        const std::size_t place = dice_.below(list.size());
        // Dropping, doubling and swapping each come up once in five, and a change to one item
        // twice in five. A swap may draw the same place twice and change nothing.
        switch (dice_.below(5)) {
            case 0:
                list.erase(list.begin() + std::ptrdiff_t(place));
                return;
            case 1:
                return list.push_back(json::value(list[place]));
            case 2:
                return std::swap(list[place], list[dice_.below(list.size())]);
            default:
                if (auto* object = list[place].if_object()) return change(*object);
                // Uses the name of the list, the same under which remember() filed its plain
                // items.
                return replace(list[place], name);
        }
    }

    void replace(json::value& value, std::string_view name) {
        const auto seen = seen_.find(name);
        // Half of the time a value seen in a field of this name is used, if there is one. It has
        // the right type and a likely content, so it may pass the first checks of a receiver.
        if (dice_.below(2) == 0 && seen != seen_.end()) {
            value = json::value(seen->second[dice_.below(seen->second.size())]);
        } else {
            value = anything();
        }
    }

    platform::Random dice_;
    // std::less<> lets find() take a string_view without making a string of it.
    std::map<std::string, std::vector<json::value>, std::less<>> seen_;
};

}  // namespace test
