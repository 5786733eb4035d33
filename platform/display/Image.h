#pragma once

#include <cstdint>
#include <memory>

#include "platform/display/DisplayObject.h"

namespace platform {

class Texture;

/// A picture.
class Image : public DisplayObject {
public:
    explicit Image(std::shared_ptr<Texture> texture);

    const std::shared_ptr<Texture>& texture() const { return texture_; }
    /// The new picture is drawn at its own size, with the scale as it is.
    void setTexture(std::shared_ptr<Texture> texture);

    std::uint32_t color() const { return color_; }
    void setColor(std::uint32_t rgb);  // multiplies the picture; white leaves it as it is

    /// Drawn without blending: for pictures that cover what lies beneath.
    void setOpaque(bool opaque);

    Rectangle contentBounds() const override;
    void draw(Painter& painter) override;
    void dispose() override;

private:
    std::shared_ptr<Texture> texture_;
    std::uint32_t color_ = 0xFFFFFF;
    bool opaque_ = false;
};

/// A filled rectangle.
class Quad : public DisplayObject {
public:
    Quad(double width, double height, std::uint32_t rgb);

    void resize(double width, double height);

    Rectangle contentBounds() const override;
    void draw(Painter& painter) override;

private:
    double width_;
    double height_;
    std::uint32_t color_;
};

/// A picture whose corners keep their size when it is stretched. Width and height are its layout
/// size; the borders are in pixels of the texture.
class NineSlice : public DisplayObject {
public:
    NineSlice(std::shared_ptr<Texture> texture, double left, double top, double right,
              double bottom);

    double width() const override { return width_; }
    double height() const override { return height_; }
    void setWidth(double width) override;
    void setHeight(double height) override;

    Rectangle contentBounds() const override;
    void draw(Painter& painter) override;

private:
    std::shared_ptr<Texture> texture_;
    double left_, top_, right_, bottom_;
    double width_, height_;
};

}  // namespace platform
