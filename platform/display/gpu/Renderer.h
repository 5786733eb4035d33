#pragma once

#include <array>
#include <cstdint>

#include "platform/display/gpu/Recording.h"

namespace platform {

/// Carries out on the GPU what was recorded. It belongs to one GL context.
class Renderer {
public:
    Renderer();
    ~Renderer();
    Renderer(const Renderer&) = delete;
    Renderer& operator=(const Renderer&) = delete;

    /// Returns the number of draw calls.
    int play(const Recording& recording);

private:
    using View = std::array<float, 4>;
    struct Program {
        unsigned id = 0;
        int view = -1;
        int settings = -1;
        View viewNow{};
    };
    static Program link(const char* fragment);
    void paint(const Stroke& stroke, const Pass& pass, const Recording& recording);
    void use(Program& program, const View& view);
    void setClip(unsigned style, const Pass& pass, const Recording& recording);
    void readFrom(std::uint32_t block);

    std::array<Program, 7> programs_;
    std::array<unsigned, 3> samplers_{};
    unsigned vertexArray_ = 0;
    unsigned vertices_ = 0;
    unsigned indices_ = 0;

    // What the context is set to, so that it is told only of changes.
    const Program* program_ = nullptr;
    unsigned texture_ = 0;
    unsigned sampler_ = 0;
    bool blending_ = false;
    bool clipped_ = false;
    std::int64_t block_ = -1;
};

}  // namespace platform
