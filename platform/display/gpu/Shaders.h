#pragma once

namespace platform {

extern const char* const VERTEX_SHADER;

// Colours are multiplied by alpha everywhere.
extern const char* const PLAIN_SHADER;       // a picture in the patch's colour
extern const char* const COPYING_SHADER;     // a picture as it is
extern const char* const FILLING_SHADER;     // the patch's colour alone
extern const char* const RECOLORING_SHADER;  // a picture whose colours go through a matrix
extern const char* const BLURRING_SHADER;    // a picture smeared in one direction
extern const char* const GLOWING_SHADER;     // a picture's shape in one colour
extern const char* const VEILING_SHADER;     // a picture that fades, but for one colour

/// The number of the program. Throws when the driver refuses it.
unsigned linkShaders(const char* vertex, const char* fragment);

}  // namespace platform
