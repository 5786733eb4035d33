#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace client {

/// The packaged texts by key.
class LocalizationRepository {
public:
    /// The text of the key, its "#*" placeholders filled in order; empty when there is none.
    std::string getText(std::string_view key, const std::vector<std::string>& values = {}) const;

    void set(std::string key, std::string text) { texts_[std::move(key)] = std::move(text); }

private:
    std::map<std::string, std::string, std::less<>> texts_;
};

}  // namespace client
