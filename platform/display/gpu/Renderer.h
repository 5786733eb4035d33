#pragma once

#include <array>
#include <memory>

#include "platform/display/gpu/Recording.h"

namespace platform {

class Canvas;

/// Carries out on the GPU what a canvas has recorded. It belongs to one GL context.
class Renderer {
public:
    Renderer();
    ~Renderer();
    Renderer(const Renderer&) = delete;
    Renderer& operator=(const Renderer&) = delete;

    /// Returns the number of draw calls.
    int play(const Canvas& canvas);

private:
    struct Program {
        unsigned id = 0;
        int view = -1;
        int colors = -1;
        std::array<float, 4> viewNow{};
    };

    Program link(const char* fragment) const;
    void use(Program& program, const std::array<float, 4>& view);
    int stroke(const Stroke& stroke, const Pass& pass, const Canvas& canvas);

    Program plain_;
    Program recolored_;
    std::array<unsigned, 3> samplers_{};
    unsigned vertexArray_ = 0;
    unsigned vertices_ = 0;
    unsigned indices_ = 0;
};

}  // namespace platform
