#pragma once

#include <string>

namespace client {

/// A choice of music.
struct MusicPref {
    std::string name;
    bool loop = false;
};

}  // namespace client
