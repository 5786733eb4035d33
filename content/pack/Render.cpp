#include <cairo.h>
#include <librsvg/rsvg.h>

#include <algorithm>
#include <cmath>
#include <memory>
#include <pugixml.hpp>
#include <sstream>
#include <stdexcept>
#include <string_view>

#include "content/pack/Drawings.h"

namespace pack {

namespace {

struct Free {
    void operator()(cairo_surface_t* surface) const { cairo_surface_destroy(surface); }
    void operator()(cairo_t* cairo) const { cairo_destroy(cairo); }
    void operator()(RsvgHandle* handle) const { g_object_unref(handle); }
};
using Surface = std::unique_ptr<cairo_surface_t, Free>;
using Painter = std::unique_ptr<cairo_t, Free>;
using Handle = std::unique_ptr<RsvgHandle, Free>;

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

Handle open(const std::string& svg) {
    GError* error = nullptr;
    Handle handle(
        rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.data()), svg.size(), &error));
    check(handle != nullptr, error);
    return handle;
}

Surface makeSurface(double width, double height) {
    return Surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, static_cast<int>(width),
                                              static_cast<int>(height)));
}

/// Draws the elements of a drawing one by one, each on a surface of its own size. By itself librsvg
/// gives every filter several as large as the whole drawing, and a scene with figures, all of whose
/// parts have one, takes half a minute.
class Scene {
public:
    explicit Scene(const std::string& svg) {
        pugi::xml_document document;
        document.load_string(svg.c_str());
        auto root = document.child("svg");
        // Values of the drawing, which would move it now.
        for (const char* value : {"x", "y"}) root.remove_attribute(value);
        for (auto element : root.children()) {
            if (std::string_view(element.name()) == "defs") continue;
            if (!element.attribute("id"))
                element.append_attribute("id") = ("element-" + std::to_string(ids_.size())).c_str();
            ids_.push_back(std::string("#") + element.attribute("id").value());
        }
        std::ostringstream out;
        root.print(out, "", pugi::format_raw);
        svg_ = out.str();
    }

    void drawOn(cairo_surface_t* surface) const {
        const Painter painter(cairo_create(surface));
        const Handle whole = openAt(0, 0);
        for (const std::string& id : ids_) {
            const RsvgRectangle place = placeOf(id, whole.get(), surface);
            if (place.width <= 0 || place.height <= 0) continue;
            const Surface part = draw(id, place);
            cairo_set_source_surface(painter.get(), part.get(), place.x, place.y);
            cairo_paint(painter.get());
        }
    }

private:
    /// The drawing, moved so that this point is its upper left corner.
    Handle openAt(double x, double y) const {
        constexpr std::string_view ROOT = "<svg";
        return open("<svg xmlns=\"http://www.w3.org/2000/svg\" overflow=\"visible\"><svg x=\"" +
                    std::to_string(-x) + "\" y=\"" + std::to_string(-y) + '"' +
                    svg_.substr(ROOT.size()) + "</svg>");
    }

    /// The whole pixels that an element touches.
    static RsvgRectangle placeOf(const std::string& id, RsvgHandle* whole,
                                 cairo_surface_t* surface) {
        constexpr double MARGIN = 2;
        const RsvgRectangle anywhere{0, 0, 1, 1};
        RsvgRectangle ink{}, logical{};
        GError* error = nullptr;
        check(rsvg_handle_get_geometry_for_layer(whole, id.c_str(), &anywhere, &ink, &logical,
                                                 &error),
              error);
        const double left = std::max(0.0, std::floor(ink.x) - MARGIN),
                     top = std::max(0.0, std::floor(ink.y) - MARGIN),
                     right = std::min<double>(cairo_image_surface_get_width(surface),
                                              std::ceil(ink.x + ink.width) + MARGIN),
                     bottom = std::min<double>(cairo_image_surface_get_height(surface),
                                               std::ceil(ink.y + ink.height) + MARGIN);
        return {left, top, right - left, bottom - top};
    }

    Surface draw(const std::string& id, const RsvgRectangle& place) const {
        Surface part = makeSurface(place.width, place.height);
        const Painter painter(cairo_create(part.get()));
        const RsvgRectangle view{0, 0, place.width, place.height};
        GError* error = nullptr;
        check(rsvg_handle_render_layer(openAt(place.x, place.y).get(), painter.get(), id.c_str(),
                                       &view, &error),
              error);
        return part;
    }

    std::string svg_;
    std::vector<std::string> ids_;
};

}  // namespace

Picture render(const std::string& svg) {
    const Handle handle = open(svg);
    double width = 0, height = 0;
    if (!rsvg_handle_get_intrinsic_size_in_pixels(handle.get(), &width, &height) || width < 1 ||
        height < 1)
        throw std::runtime_error("the drawing needs a width and a height in pixels");
    const Surface surface = makeSurface(std::ceil(width), std::ceil(height));
    constexpr double SMALL = 100 * 1000;  // these are drawn faster in one go
    if (width * height > SMALL && svg.find("filter=") != svg.npos) {
        Scene(svg).drawOn(surface.get());
        return toPicture(surface.get());
    }
    const Painter painter(cairo_create(surface.get()));
    const RsvgRectangle whole{0, 0, width, height};
    GError* error = nullptr;
    check(rsvg_handle_render_document(handle.get(), painter.get(), &whole, &error), error);
    return toPicture(surface.get());
}

}  // namespace pack
