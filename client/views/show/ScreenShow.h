#pragma once

namespace quill {

class Injector;

/// Puts the screen where a match without one shows nothing.
void mapScreenShow(Injector& injector);

}  // namespace quill
