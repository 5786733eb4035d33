#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace quill {

/// The words that the rules say to the player. Without a screen nobody reads them, so they are
/// empty.
class GameTexts {
public:
    virtual ~GameTexts() = default;

    /// The text of the key, its "#*" placeholders filled in order.
    virtual std::string get(std::string_view /*key*/,
                            const std::vector<std::string>& /*values*/ = {}) const {
        return {};
    }
    /// The same for a text that comes with the version of the content.
    virtual std::string getOfContent(std::string_view /*key*/, std::string_view /*version*/) const {
        return {};
    }
};

}  // namespace quill
