#include "client/core/looks/MapMusicSelection.h"

namespace quill {

std::optional<MusicPref> MapMusicSelection::getMusic(std::string_view map) {
    constexpr struct {
        std::string_view map;
        const char* track;
    } TRACKS[] = {
        {"new_mountainside", "music_v3_grass"},
        {"new_grasslands", "music_v3_grass"},
        {"new_frozen", "music_v3_ice"},
        {"new_desert", "music_v3_desert"},
        // Two of them, as matches know them that began long ago.
        {"new_snowfield", "music_v3_ice"},
        {"new_dunes", "music_v3_desert"},
    };
    for (const auto& row : TRACKS) {
        if (row.map == map) return MusicPref{row.track, true};
    }
    return std::nullopt;
}

}  // namespace quill
