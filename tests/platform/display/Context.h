/*
 * Starts SDL's video on the offscreen driver and keeps a window with a current OpenGL ES 3.0
 * context for as long as the object lives. It must exist before the first GL call and outlive
 * whatever uses GL.
 */
#pragma once

#include <SDL.h>

#include <stdexcept>

namespace platform::test {

/// A GL context without a screen.
class Context {
public:
    Context() {
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
        if (SDL_Init(SDL_INIT_VIDEO)) throw std::runtime_error(SDL_GetError());
        // SDL reads these attributes when it creates the window and the context, so they must be
        // set before.
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
        window_ = SDL_CreateWindow("", 0, 0, 1136, 640, SDL_WINDOW_OPENGL);
        if (!window_) throw std::runtime_error(SDL_GetError());
        if (!SDL_GL_CreateContext(window_)) throw std::runtime_error(SDL_GetError());
    }
    ~Context() {
        // The context goes before its window, and SDL itself last.
        SDL_GL_DeleteContext(SDL_GL_GetCurrentContext());  // a display may have renewed it
        SDL_DestroyWindow(window_);
        SDL_Quit();
    }
    // A copy would destroy the same window twice.
    Context(const Context&) = delete;
    Context& operator=(const Context&) = delete;

private:
    SDL_Window* window_;
};

}  // namespace platform::test
