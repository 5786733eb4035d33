#include "platform/display/Texture.h"

#include "platform/display/gpu/GpuTexture.h"

namespace platform {

Texture::Texture(std::shared_ptr<GpuTexture> gpu, Rectangle region, Rectangle frame)
    : gpu_(std::move(gpu)),
      region_(region),
      frame_(frame),
      corners_(gpu_->cornersOf(region)),
      sides_{float(frame.x), float(frame.y), float(frame.x + region.width),
             float(frame.y + region.height)} {}

std::shared_ptr<Texture> Texture::whole(std::shared_ptr<GpuTexture> gpu) {
    const Rectangle all{0, 0, double(gpu->width()), double(gpu->height())};
    return std::make_shared<Texture>(std::move(gpu), all, all);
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
