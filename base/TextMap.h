#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <unordered_map>

namespace quill {

struct TextHash {
    using is_transparent = void;
    std::size_t operator()(std::string_view text) const {
        return std::hash<std::string_view>()(text);
    }
};

/// Values by name, found without making a string of the name. Its order means nothing.
template <class Value>
using TextMap = std::unordered_map<std::string, Value, TextHash, std::equal_to<>>;

}  // namespace quill
