#pragma once

#include <functional>
#include <string>
#include <vector>

namespace quill {

/// For downloaded files that can't be read: whoever downloads them sets what to do.
struct AssetRepair {
    /// Calls back when the files have been fetched anew, or can't be had. False, and no call, when
    /// none of them was downloaded.
    std::function<bool(const std::vector<std::string>& paths, std::function<void()> done)> reload =
        [](const auto&, const auto&) { return false; };
};

}  // namespace quill
