#include <cairo.h>
#include <librsvg/rsvg.h>

#include <cmath>
#include <memory>
#include <stdexcept>

#include "content/pack/Drawings.h"

namespace pack {

namespace {

struct Free {
    void operator()(cairo_surface_t* surface) const { cairo_surface_destroy(surface); }
    void operator()(cairo_t* cairo) const { cairo_destroy(cairo); }
    void operator()(RsvgHandle* handle) const { g_object_unref(handle); }
};

void check(bool fine, GError* error) {
    if (fine) return;
    const std::string reason = error ? error->message : "the drawing can't be drawn";
    g_clear_error(&error);
    throw std::runtime_error(reason);
}

std::uint8_t straight(std::uint32_t channel, std::uint32_t alpha) {
    return static_cast<std::uint8_t>(std::min(255u, (channel * 255 + alpha / 2) / alpha));
}

Pixel toPixel(std::uint32_t premultiplied) {
    const std::uint32_t alpha = premultiplied >> 24;
    if (alpha == 0) return {};
    return {straight(premultiplied >> 16 & 255, alpha), straight(premultiplied >> 8 & 255, alpha),
            straight(premultiplied & 255, alpha), static_cast<std::uint8_t>(alpha)};
}

Picture toPicture(cairo_surface_t* surface) {
    cairo_surface_flush(surface);
    Picture picture(cairo_image_surface_get_width(surface),
                    cairo_image_surface_get_height(surface));
    const unsigned char* bytes = cairo_image_surface_get_data(surface);
    const int stride = cairo_image_surface_get_stride(surface);
    for (int y = 0; y < picture.height(); ++y) {
        const auto* row = reinterpret_cast<const std::uint32_t*>(bytes + y * stride);
        for (int x = 0; x < picture.width(); ++x) picture.at(x, y) = toPixel(row[x]);
    }
    return picture;
}

}  // namespace

Picture render(const std::string& svg) {
    GError* error = nullptr;
    const std::unique_ptr<RsvgHandle, Free> handle(
        rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.data()), svg.size(), &error));
    check(handle != nullptr, error);
    double width = 0, height = 0;
    if (!rsvg_handle_get_intrinsic_size_in_pixels(handle.get(), &width, &height) || width < 1 ||
        height < 1)
        throw std::runtime_error("the drawing needs a width and a height in pixels");
    const std::unique_ptr<cairo_surface_t, Free> surface(
        cairo_image_surface_create(CAIRO_FORMAT_ARGB32, static_cast<int>(std::ceil(width)),
                                   static_cast<int>(std::ceil(height))));
    const std::unique_ptr<cairo_t, Free> cairo(cairo_create(surface.get()));
    const RsvgRectangle whole{0, 0, width, height};
    check(rsvg_handle_render_document(handle.get(), cairo.get(), &whole, &error), error);
    return toPicture(surface.get());
}

}  // namespace pack
