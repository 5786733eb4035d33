#pragma once

#include <string_view>

namespace client {

class ISpellHandler;
class Injector;

/// The handlers of card components, by name.
class SpellHandlerStrategy {
public:
    /// Throws for a name that stands for no handler.
    ISpellHandler& get(std::string_view name);
};

}  // namespace client
