#pragma once

#include <optional>
#include <string_view>

#include "framework/sound/MusicPref.h"

namespace client {

/// The music that plays on a map.
class MapMusicSelection {
public:
    static std::optional<MusicPref> getMusic(std::string_view map);
};

}  // namespace client
