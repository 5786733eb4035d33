/*
 * Holds the shader texts and builds programs from them. One vertex shader serves all fragment
 * shaders: it places the corners and passes on the spot in the picture and the colour. Colours
 * come in multiplied by alpha and leave the same way, which the blending relies on.
 */
#include "platform/display/gpu/Shaders.h"

#include <epoxy/gl.h>

#include <stdexcept>
#include <string>

namespace platform {

// Joins the common declarations and the body into one literal. The version has to be the very
// first line, or GLSL ES 3.00 isn't in force.
#define FRAGMENT(body)               \
    "#version 300 es\n"              \
    "precision mediump float;\n"     \
    "uniform sampler2D picture;\n"   \
    "uniform highp mat4 settings;\n" \
    "in highp vec2 at;\n"            \
    "in vec4 tone;\n"                \
    "out vec4 result;\n" body

// With coordinates of medium precision, texts from a large atlas come out wrong.
const char* const VERTEX_SHADER = R"(#version 300 es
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

// Smaller copies of a picture are taken up half a step late: it keeps texts sharp.
const char* const PLAIN_SHADER =
    FRAGMENT("void main() { result = texture(picture, at, -0.5) * tone; }");
const char* const COPYING_SHADER = FRAGMENT("void main() { result = texture(picture, at, -0.5); }");
// Reads no picture, so it doesn't matter which texture is bound.
const char* const FILLING_SHADER = FRAGMENT("void main() { result = tone; }");

// The matrix may push a colour out of range, so it is held between 0 and alpha: red 0.8 at alpha
// 0.5 becomes 0.5.
const char* const RECOLORING_SHADER = FRAGMENT(R"(
void main() {
    vec4 color = settings * (texture(picture, at, -0.5) * tone);
    result = vec4(clamp(color.rgb, 0.0, color.a), color.a);
})");

// The first column holds the step and the weight of the middle; the others hold six pairs of
// distance and weight, each read on both sides. A pair without weight costs no reading. Brightness
// stays the same when the middle's weight and twice those of the pairs add up to 1.
const char* const BLURRING_SHADER = FRAGMENT(R"(
vec4 both(highp vec2 pair) {
    if (pair.y < 0.001) return vec4(0.0);
    highp vec2 far = settings[0].xy * pair.x;
    return (texture(picture, at + far) + texture(picture, at - far)) * pair.y;
}
void main() {
    result = texture(picture, at) * settings[0].z + both(settings[1].xy) + both(settings[1].zw) +
             both(settings[2].xy) + both(settings[2].zw) + both(settings[3].xy) +
             both(settings[3].zw);
})");

// Strength 3 turns alpha 0.5 into 1.5, which is capped at 1. The glow's colour comes unmultiplied
// and gets its alpha here.
const char* const GLOWING_SHADER = FRAGMENT(R"(
void main() {
    float light = min(texture(picture, at).a * settings[0].a, 1.0);
    result = vec4(settings[0].rgb, 1.0) * (light * tone.a);
})");

// The kept colour is multiplied by the pixel's alpha first, to be comparable. Up to a distance of
// 0.1 a pixel stays as it is, from 0.4 on it fades fully; at 0.25 and a strength of 0.2 the factor
// is 0.6.
const char* const VEILING_SHADER = FRAGMENT(R"(
void main() {
    vec4 color = texture(picture, at);
    float other = smoothstep(0.1, 0.4, distance(color.rgb, settings[0].rgb * color.a));
    result = color * mix(1.0, settings[0].a, other) * tone;
})");

#undef FRAGMENT

namespace {

// Compiling reports no failure by itself, so the status is asked for; the driver's log goes into
// the exception.
unsigned compile(GLenum kind, const char* text) {
    const unsigned shader = glCreateShader(kind);
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    int good = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &good);
    if (good) return shader;
    std::string log(1000, '\0');
    glGetShaderInfoLog(shader, static_cast<int>(log.size()), nullptr, log.data());
    throw std::runtime_error("The graphics driver refuses a shader: " + log);
}

}  // namespace

unsigned linkShaders(const char* vertex, const char* fragment) {
    const unsigned program = glCreateProgram();
    for (const unsigned shader :
         {compile(GL_VERTEX_SHADER, vertex), compile(GL_FRAGMENT_SHADER, fragment)}) {
        glAttachShader(program, shader);
        // Only marks the shader: it lives on while it is attached and goes with the program.
        glDeleteShader(shader);
    }
    glLinkProgram(program);
    int good = 0;
    glGetProgramiv(program, GL_LINK_STATUS, &good);
    if (!good) throw std::runtime_error("The graphics driver can't link its shaders.");
    return program;
}

}  // namespace platform
