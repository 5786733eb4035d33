#pragma once

namespace quill {

class Injector;

/// Puts the client around the rules: its account, texts, screens and storage stand where a match
/// without a screen has none.
void mapClientOutside(Injector& injector);

}  // namespace quill
