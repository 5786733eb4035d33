#include "platform/display/Painter.h"

#include "platform/display/Texture.h"

namespace platform {

void Painter::stamp(std::span<const Stamp> stamps, double scale, std::uint32_t rgb) {
    for (const Stamp& stamp : stamps) {
        const Rectangle& region = stamp.texture->region();
        part(*stamp.texture, {0, 0, region.width, region.height},
             {stamp.place.x, stamp.place.y, region.width * scale, region.height * scale}, rgb);
    }
}

}  // namespace platform
