#pragma once

#include <string>
#include <vector>

#include "content/pack/Picture.h"

namespace pack {

/// One picture on its way into an atlas, and where it came to lie.
struct Region {
    std::string name;
    Picture picture;
    Box place;  // in the atlas
    Box frame;  // the place within the whole picture; width and height are those of the whole
};

/// Cuts the transparent borders off, finds each picture a place `gap` pixels from the next, and
/// gives back the atlas. The smallest sheet that holds them all is taken.
Picture packAtlas(std::vector<Region>& regions, int gap = 2);

}  // namespace pack
