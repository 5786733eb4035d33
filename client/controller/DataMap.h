#pragma once

#include <any>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <utility>

namespace quill {

/// What a window is given when it is opened, by name: texts, numbers, functions, whatever its
/// opener and its class agree on. Shared, so that both see the same map.
class DataMap {
public:
    static std::shared_ptr<DataMap> with() { return std::make_shared<DataMap>(); }
    /// A map of these values, each behind its key.
    template <class Value, class... Others>
    static std::shared_ptr<DataMap> with(std::string_view key, Value value, Others... others) {
        const auto data = with(std::move(others)...);
        data->set(key, std::move(value));
        return data;
    }

    template <class Value>
    DataMap& set(std::string_view key, Value value) {
        values_[std::string(key)] = std::move(value);
        return *this;
    }
    DataMap& set(std::string_view key, const char* text) { return set(key, std::string(text)); }

    /// The value of the key, or `otherwise` when there is none of that type.
    template <class Value>
    Value get(std::string_view key, Value otherwise = {}) const {
        const auto found = values_.find(key);
        if (found == values_.end()) return otherwise;
        const Value* value = std::any_cast<Value>(&found->second);
        return value ? *value : otherwise;
    }
    std::string text(std::string_view key) const { return get<std::string>(key); }
    bool has(std::string_view key) const { return values_.contains(key); }

private:
    std::map<std::string, std::any, std::less<>> values_;
};

using DataMapPtr = std::shared_ptr<DataMap>;

}  // namespace quill
