#include "platform/display/gpu/Renderer.h"

#include <epoxy/gl.h>

#include <cstddef>
#include <stdexcept>
#include <string>
#include <vector>

#include "platform/display/gpu/Canvas.h"

namespace platform {
namespace {

// As many patches as 16-bit indices reach.
constexpr std::uint32_t BLOCK = 16384;
// Longer calls leave the quick way through software drivers.
constexpr std::uint32_t PATCHES_PER_CALL = 170;

constexpr const char* VERTEX_SHADER = R"(#version 300 es
uniform vec4 view;
layout(location = 0) in vec2 place;
layout(location = 1) in vec2 spot;
layout(location = 2) in mediump vec4 color;
out highp vec2 at;
out mediump vec4 tone;
void main() {
    gl_Position = vec4(place * view.xy + view.zw, 0.0, 1.0);
    at = spot * (1.0 / 32768.0);
    tone = color;
})";

constexpr const char* PLAIN_SHADER = R"(#version 300 es
precision mediump float;
uniform sampler2D picture;
in highp vec2 at;
in vec4 tone;
out vec4 result;
void main() { result = texture(picture, at) * tone; })";

constexpr const char* RECOLORING_SHADER = R"(#version 300 es
precision mediump float;
uniform sampler2D picture;
uniform mat4 colors;
in highp vec2 at;
in vec4 tone;
out vec4 result;
void main() {
    vec4 color = colors * (texture(picture, at) * tone);
    result = vec4(clamp(color.rgb, 0.0, color.a), color.a);
})";

unsigned compile(GLenum kind, const char* text) {
    const unsigned shader = glCreateShader(kind);
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    int good = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &good);
    if (good) return shader;
    std::string log(1000, '\0');
    glGetShaderInfoLog(shader, static_cast<int>(log.size()), nullptr, log.data());
    throw std::runtime_error("the graphics driver refuses a shader: " + log);
}

}  // namespace

Renderer::Renderer() {
    plain_ = link(PLAIN_SHADER);
    recolored_ = link(RECOLORING_SHADER);

    glGenSamplers(3, samplers_.data());
    constexpr GLint SMALLER[] = {GL_NEAREST, GL_LINEAR, GL_LINEAR_MIPMAP_LINEAR};
    for (int i = 0; i < 3; ++i) {
        glSamplerParameteri(samplers_[i], GL_TEXTURE_MIN_FILTER, SMALLER[i]);
        glSamplerParameteri(samplers_[i], GL_TEXTURE_MAG_FILTER, i == 0 ? GL_NEAREST : GL_LINEAR);
        glSamplerParameteri(samplers_[i], GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
        glSamplerParameteri(samplers_[i], GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    }

    glGenVertexArrays(1, &vertexArray_);
    glBindVertexArray(vertexArray_);
    glGenBuffers(1, &vertices_);
    glBindBuffer(GL_ARRAY_BUFFER, vertices_);
    for (unsigned i = 0; i < 3; ++i) glEnableVertexAttribArray(i);

    std::vector<std::uint16_t> indices;
    indices.reserve(BLOCK * 6);
    for (std::uint32_t i = 0; i < BLOCK * 4; i += 4) {
        for (const std::uint32_t corner : {0U, 1U, 2U, 0U, 2U, 3U}) {
            indices.push_back(static_cast<std::uint16_t>(i + corner));
        }
    }
    glGenBuffers(1, &indices_);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices_);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size() * 2),
                 indices.data(), GL_STATIC_DRAW);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_DITHER);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
}

Renderer::~Renderer() {
    glDeleteProgram(plain_.id);
    glDeleteProgram(recolored_.id);
    glDeleteSamplers(3, samplers_.data());
    glDeleteVertexArrays(1, &vertexArray_);
    glDeleteBuffers(1, &vertices_);
    glDeleteBuffers(1, &indices_);
}

Renderer::Program Renderer::link(const char* fragment) const {
    const unsigned shaders[] = {compile(GL_VERTEX_SHADER, VERTEX_SHADER),
                                compile(GL_FRAGMENT_SHADER, fragment)};
    Program program{glCreateProgram()};
    for (const unsigned shader : shaders) {
        glAttachShader(program.id, shader);
        glDeleteShader(shader);
    }
    glLinkProgram(program.id);
    int good = 0;
    glGetProgramiv(program.id, GL_LINK_STATUS, &good);
    if (!good) throw std::runtime_error("the graphics driver can't link a shader");
    program.view = glGetUniformLocation(program.id, "view");
    program.colors = glGetUniformLocation(program.id, "colors");
    return program;
}

void Renderer::use(Program& program, const std::array<float, 4>& view) {
    glUseProgram(program.id);
    if (program.viewNow == view) return;
    program.viewNow = view;
    glUniform4fv(program.view, 1, view.data());
}

int Renderer::play(const Canvas& canvas) {
    const auto& patches = canvas.patches();
    glBindBuffer(GL_ARRAY_BUFFER, vertices_);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(patches.size() * sizeof(Patch)),
                 patches.data(), GL_STREAM_DRAW);
    int calls = 0;
    for (const Pass& pass : canvas.passes()) {
        glBindFramebuffer(GL_FRAMEBUFFER, pass.framebuffer);
        glViewport(0, 0, pass.width, pass.height);
        glDisable(GL_SCISSOR_TEST);
        glClearColor(0, 0, 0, pass.framebuffer ? 0.0F : 1.0F);
        glClear(GL_COLOR_BUFFER_BIT);
        for (const Stroke& one : pass.strokes) calls += stroke(one, pass, canvas);
    }
    return calls;
}

int Renderer::stroke(const Stroke& stroke, const Pass& pass, const Canvas& canvas) {
    const Brush& brush = stroke.brush;
    // The screen's rows begin at the bottom, those of textures at the top.
    const float up = pass.framebuffer ? 1 : -1;
    const std::array<float, 4> view = {2.0F / static_cast<float>(pass.width),
                                       up * 2 / static_cast<float>(pass.height), -1, -up};
    use(brush.colors < 0 ? plain_ : recolored_, view);
    if (brush.colors >= 0) {
        glUniformMatrix4fv(recolored_.colors, 1, GL_FALSE, canvas.colors()[brush.colors].data());
    }
    (brush.blended ? glEnable : glDisable)(GL_BLEND);
    (brush.clipped ? glEnable : glDisable)(GL_SCISSOR_TEST);
    if (brush.clipped) {
        const Box& clip = brush.clip;
        glScissor(clip.left, pass.framebuffer ? clip.top : pass.height - clip.bottom, clip.width(),
                  clip.height());
    }
    glBindTexture(GL_TEXTURE_2D, brush.texture);
    glBindSampler(0, samplers_[static_cast<int>(stroke.sampling)]);

    int calls = 0;
    for (std::uint32_t first = stroke.first, end = first + stroke.count; first < end; ++calls) {
        const std::uint32_t block = first / BLOCK * BLOCK;
        const std::uint32_t count =
            std::min({end - first, PATCHES_PER_CALL, block + BLOCK - first});
        const auto at = [&](std::size_t member) {
            return reinterpret_cast<const void*>(block * sizeof(Patch) + member);
        };
        glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), at(offsetof(Vertex, x)));
        glVertexAttribPointer(1, 2, GL_UNSIGNED_SHORT, GL_FALSE, sizeof(Vertex),
                              at(offsetof(Vertex, spot)));
        glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex),
                              at(offsetof(Vertex, color)));
        glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(count * 6), GL_UNSIGNED_SHORT,
                       reinterpret_cast<const void*>(std::size_t(first - block) * 12));
        first += count;
    }
    return calls;
}

}  // namespace platform
