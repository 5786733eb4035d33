#pragma once

#include <optional>
#include <string_view>

#include "client/framework/sound/SoundSystem.h"

namespace quill {

/// The music that plays on a map.
class MapMusicSelection {
public:
    static std::optional<MusicPref> getMusic(std::string_view map);
};

}  // namespace quill
