/*
 * Plays a recording: all patches go into one vertex buffer, then each pass binds and clears its
 * target and draws its strokes in order. For each stroke, paint sets program, clip, blending,
 * texture and sampler, and play splits the patches into calls that the shared index buffer can
 * serve. The members remember what GL was last told, so other code that changes those settings in
 * this context would make them wrong.
 */
#include "platform/display/gpu/Renderer.h"

#include <epoxy/gl.h>

#include <cstddef>
#include <vector>

#include "platform/display/gpu/Shaders.h"

namespace platform {
namespace {

// As many patches as 16-bit indices reach.
constexpr std::uint32_t BLOCK = 16384;
// Longer calls leave the quick way through software drivers.
constexpr std::uint32_t PATCHES_PER_CALL = 170;

// Plain strokes take the quickest shader that does what they need.
constexpr int FILLING = 5;
constexpr int COPYING = 6;

// The result is an index into programs_. A stroke with PICTURE but not TONE gets 6, which spares
// the multiplication by white; with both it gets 0.
int programFor(const Stroke& stroke, Shader shader) {
    if (shader != Shader::PLAIN) return static_cast<int>(shader);
    if (!(stroke.needs & Need::PICTURE)) return FILLING;
    return stroke.needs & Need::TONE ? 0 : COPYING;
}

}  // namespace

Renderer::Renderer() {
    // The order has to be that of Shader, followed by FILLING and COPYING.
    const char* const fragments[] = {PLAIN_SHADER,   RECOLORING_SHADER, BLURRING_SHADER,
                                     GLOWING_SHADER, VEILING_SHADER,    FILLING_SHADER,
                                     COPYING_SHADER};
    for (std::size_t i = 0; i < programs_.size(); ++i) programs_[i] = link(fragments[i]);

    glGenSamplers(3, samplers_.data());
    // Sampler 0 takes the nearest pixel, 1 blends neighbours, 2 also blends between smaller
    // copies. Enlarging has no use for copies, so 1 and 2 are alike there.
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
    // This binding has to last: play fills the buffer and readFrom describes it without binding it
    // again.
    glBindBuffer(GL_ARRAY_BUFFER, vertices_);
    for (unsigned i = 0; i < 3; ++i) glEnableVertexAttribArray(i);

    std::vector<std::uint16_t> indices;
    indices.reserve(BLOCK * 6);
    // Two triangles for each patch: patch 1 gets 4 5 6 and 4 6 7. The last corner is 65535, the
    // highest number that 16 bits hold.
    for (std::uint32_t i = 0; i < BLOCK * 4; i += 4) {
        for (const std::uint32_t corner : {0U, 1U, 2U, 0U, 2U, 3U}) {
            indices.push_back(static_cast<std::uint16_t>(i + corner));
        }
    }
    glGenBuffers(1, &indices_);
    // The vertex array remembers this binding, so it must be bound before.
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices_);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size() * 2),
                 indices.data(), GL_STATIC_DRAW);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_DITHER);
    // Colours come multiplied by alpha, so the new one counts in full and only the old one is
    // weakened.
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
}

Renderer::~Renderer() {
    for (const Program& program : programs_) glDeleteProgram(program.id);
    glDeleteSamplers(3, samplers_.data());
    glDeleteVertexArrays(1, &vertexArray_);
    glDeleteBuffers(1, &vertices_);
    glDeleteBuffers(1, &indices_);
}

Renderer::Program Renderer::link(const char* fragment) {
    Program program{linkShaders(VERTEX_SHADER, fragment)};
    // GL gives -1 for a uniform that the shader doesn't use; paint goes by that for the settings.
    program.view = glGetUniformLocation(program.id, "view");
    program.settings = glGetUniformLocation(program.id, "settings");
    return program;
}

int Renderer::play(const Recording& recording) {
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(recording.patchCount() * sizeof(Patch)),
                 recording.patches(), GL_STREAM_DRAW);
    texture_ = 0;  // others bind textures too
    int calls = 0;
    for (int i = 0; i < recording.passCount(); ++i) {
        const Pass& pass = recording.played(i);
        glBindFramebuffer(GL_FRAMEBUFFER, pass.framebuffer);
        glViewport(0, 0, pass.width, pass.height);
        // Style 0 has no clip. One left over from the last stroke would limit the clearing as
        // well.
        setClip(0, pass, recording);
        // The screen starts black and opaque, a texture transparent, so that it can be laid over
        // other things.
        glClearColor(0, 0, 0, pass.framebuffer ? 0.0F : 1.0F);
        glClear(GL_COLOR_BUFFER_BIT);
        for (const Stroke& stroke : pass.strokes) {
            paint(stroke, pass, recording);
            for (std::uint32_t first = stroke.first, end = first + stroke.count; first < end;) {
                // Indices reach only one block, so a stroke across its end is split. With 300
                // patches from 16300 on, the first call draws 84 up to the end of the block, the
                // next 170 from 16384 on, the last 46.
                const std::uint32_t start = first % BLOCK;
                const std::uint32_t count =
                    std::min({end - first, PATCHES_PER_CALL, BLOCK - start});
                readFrom(first - start);
                // The offset is in bytes: six indices of two bytes make 12 for each patch.
                glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(count * 6), GL_UNSIGNED_SHORT,
                               reinterpret_cast<const void*>(std::size_t(start) * 12));
                first += count;
                ++calls;
            }
        }
    }
    return calls;
}

void Renderer::paint(const Stroke& stroke, const Pass& pass, const Recording& recording) {
    // The screen's rows begin at the bottom, those of textures at the top.
    const float up = pass.framebuffer ? 1 : -1;
    const Style& style = recording.style(stroke.brush.style);
    Program& program = programs_[programFor(stroke, style.shader)];
    // Scale, then shift, from pixels to GL's range of -1 to 1. On a screen 600 high, y = 0 becomes
    // 1, the upper edge, and y = 600 becomes -1.
    use(program,
        {2.0F / static_cast<float>(pass.width), up * 2 / static_cast<float>(pass.height), -1, -up});
    if (program.settings >= 0) {
        glUniformMatrix4fv(program.settings, 1, GL_FALSE, style.settings.data());
    }
    const bool blending = stroke.needs & Need::BLENDING;
    if (blending != blending_) (blending ? glEnable : glDisable)(GL_BLEND);
    blending_ = blending;
    setClip(stroke.brush.style, pass, recording);
    if (stroke.brush.texture != texture_) glBindTexture(GL_TEXTURE_2D, stroke.brush.texture);
    texture_ = stroke.brush.texture;
    // SMALLER goes before BETWEEN, since its sampler blends neighbouring pixels too.
    const unsigned sampler = samplers_[stroke.needs & Need::SMALLER   ? 2
                                       : stroke.needs & Need::BETWEEN ? 1
                                                                      : 0];
    if (sampler != sampler_) glBindSampler(0, sampler);
    sampler_ = sampler;
}

void Renderer::use(Program& program, const View& view) {
    // Has to come before any uniform is set, as those calls reach the program in use.
    if (&program != program_) glUseProgram(program.id);
    program_ = &program;
    // Uniforms are kept by each program, so each has its own last view. Its zeros at the start are
    // what GL starts with too.
    if (program.viewNow == view) return;
    program.viewNow = view;
    glUniform4fv(program.view, 1, view.data());
}

void Renderer::setClip(unsigned index, const Pass& pass, const Recording& recording) {
    const Style& style = recording.style(index);
    if (style.clipped != clipped_) (style.clipped ? glEnable : glDisable)(GL_SCISSOR_TEST);
    clipped_ = style.clipped;
    if (!clipped_) return;
    const Box& clip = style.clip;
    // GL counts the screen's rows from below: at a height of 600, a clip from 100 to 250 starts at
    // 350.
    glScissor(clip.left, pass.framebuffer ? clip.top : pass.height - clip.bottom, clip.width(),
              clip.height());
}

// Moves the start of the vertex data to the patch with this number, so that index 0 means its
// first corner. The attribute numbers are the locations in VERTEX_SHADER.
void Renderer::readFrom(std::uint32_t block) {
    if (block == block_) return;
    block_ = block;
    const auto at = [&](std::size_t member) {
        return reinterpret_cast<const void*>(block * sizeof(Patch) + member);
    };
    glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), at(offsetof(Vertex, x)));
    // Not scaled to 0 to 1 like the colour below: the vertex shader divides by 32768 itself.
    glVertexAttribPointer(1, 2, GL_UNSIGNED_SHORT, GL_FALSE, sizeof(Vertex),
                          at(offsetof(Vertex, spot)));
    glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex),
                          at(offsetof(Vertex, color)));
}

}  // namespace platform
