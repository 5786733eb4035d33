#pragma once

#include <string>

namespace quill {

/// Whose hidden pieces are shown to their opponent for a moment; mostly nobody's.
struct StealthHint {
    std::string owner;
};

}  // namespace quill
