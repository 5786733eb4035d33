/*
 * Two simple things to draw: a texture with a colour, and a plain filled rectangle. Both report as
 * bounds what they draw, and their setters mark the scene as changed even when the value is the
 * same.
 */
#include "platform/display/Image.h"

#include "platform/display/Painter.h"
#include "platform/display/Texture.h"

namespace platform {

Image::Image(std::shared_ptr<Texture> texture) : texture_(std::move(texture)) {}

void Image::setTexture(std::shared_ptr<Texture> texture) {
    texture_ = std::move(texture);
    changed();
}

void Image::setColor(std::uint32_t rgb) {
    color_ = rgb;
    changed();
}

void Image::setOpaque(bool opaque) {
    opaque_ = opaque;
    changed();
}

// Without a texture the bounds are empty, in step with draw(), which then draws nothing.
Rectangle Image::contentBounds() const {
    return texture_ ? Rectangle{0, 0, texture_->width(), texture_->height()} : Rectangle{};
}

void Image::draw(Painter& painter) {
    if (texture_) painter.picture(*texture_, color_, opaque_);
}

// Gives up only this image's share; other holders keep the texture.
void Image::dispose() {
    texture_ = nullptr;
    DisplayObject::dispose();
}

Quad::Quad(double width, double height, std::uint32_t rgb)
    : width_(width), height_(height), color_(rgb) {}

void Quad::resize(double width, double height) {
    width_ = width;
    height_ = height;
    changed();
}

Rectangle Quad::contentBounds() const { return {0, 0, width_, height_}; }

void Quad::draw(Painter& painter) { painter.fill({0, 0, width_, height_}, color_); }

}  // namespace platform
