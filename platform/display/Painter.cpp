#include "platform/display/Painter.h"

#include "platform/display/Texture.h"

namespace platform {

void Painter::stamp(const Texture& texture, Point corner, double scale, std::uint32_t rgb) {
    const Rectangle& region = texture.region();
    part(texture, {0, 0, region.width, region.height},
         {corner.x, corner.y, region.width * scale, region.height * scale}, rgb);
}

}  // namespace platform
