#pragma once

#include <string>

namespace client {

/// The language in which the player reads the game.
class LocaleModel {
public:
    const std::string& language() const { return language_; }

private:
    std::string language_ = "en-US";
};

}  // namespace client
