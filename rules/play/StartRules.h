#pragma once

namespace quill {

class Injector;

/// Builds the rules that listen for events, in the order in which they hear them. A client with a
/// screen starts the same ones, among others.
void startRules(Injector& injector);

}  // namespace quill
