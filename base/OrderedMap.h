#pragma once

#include <algorithm>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace quill {

/// Values by name that keep the order in which they came. For few entries: it looks at one after
/// the other.
template <class Value>
class OrderedMap {
public:
    /// The value of the key, made when there is none.
    Value& operator[](std::string_view key) {
        if (Value* found = find(key)) return *found;
        return entries_.emplace_back(std::string(key), Value()).second;
    }
    /// Null when there is none.
    const Value* find(std::string_view key) const {
        const auto found = std::ranges::find(entries_, key, &Entry::first);
        return found == entries_.end() ? nullptr : &found->second;
    }
    Value* find(std::string_view key) { return const_cast<Value*>(std::as_const(*this).find(key)); }
    Value get(std::string_view key, Value otherwise = {}) const {
        const Value* found = find(key);
        return found ? *found : otherwise;
    }
    bool contains(std::string_view key) const { return find(key) != nullptr; }
    /// True when there was one.
    bool erase(std::string_view key) {
        return std::erase_if(entries_, [&](const Entry& entry) { return entry.first == key; }) > 0;
    }
    void clear() { entries_.clear(); }

    bool empty() const { return entries_.empty(); }
    std::size_t size() const { return entries_.size(); }
    auto begin() const { return entries_.begin(); }
    auto end() const { return entries_.end(); }
    auto begin() { return entries_.begin(); }
    auto end() { return entries_.end(); }
    bool operator==(const OrderedMap&) const = default;

private:
    using Entry = std::pair<std::string, Value>;

    std::vector<Entry> entries_;
};

}  // namespace quill
