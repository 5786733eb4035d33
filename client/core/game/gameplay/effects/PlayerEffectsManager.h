#pragma once

#include <string_view>

namespace client {

/// Gives effects to players: they lie on the castle.
class PlayerEffectsManager {
public:
    void add(std::string_view playerId, std::string_view effectName);
};

}  // namespace client
