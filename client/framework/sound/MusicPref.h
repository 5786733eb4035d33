#pragma once

#include <string>

namespace quill {

/// A choice of music.
struct MusicPref {
    std::string name;
    bool loop = false;
};

}  // namespace quill
