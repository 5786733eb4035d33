#include "platform/display/Texture.h"

#include <algorithm>
#include <cmath>

#include "platform/display/gpu/GpuTexture.h"

namespace platform {
namespace {

std::uint16_t coordinate(double pixel, int side) {
    return static_cast<std::uint16_t>(std::lround(std::clamp(pixel / side, 0.0, 1.0) * 32768));
}

}  // namespace

Texture::Texture(std::shared_ptr<GpuTexture> gpu, Rectangle region, Rectangle frame)
    : gpu_(std::move(gpu)), region_(region), frame_(frame) {
    left_ = coordinate(region.x, gpu_->width());
    top_ = coordinate(region.y, gpu_->height());
    right_ = coordinate(region.x + region.width, gpu_->width());
    bottom_ = coordinate(region.y + region.height, gpu_->height());
}

std::shared_ptr<Texture> Texture::part(Rectangle region, Rectangle frame) const {
    region.x += region_.x;
    region.y += region_.y;
    return std::make_shared<Texture>(gpu_, region, frame);
}

std::shared_ptr<Texture> Texture::part(Rectangle region) const {
    return part(region, {0, 0, region.width, region.height});
}

void Texture::upload(const Bitmap& bitmap) { gpu_->upload(bitmap); }
void Texture::upload(const Bitmap& part, int x, int y) { gpu_->upload(part, x, y); }
void Texture::onRestore(std::function<void()> restore) { gpu_->restore = std::move(restore); }
void Texture::dispose() { gpu_->dispose(); }
bool Texture::disposed() const { return gpu_->disposed(); }

}  // namespace platform
