#pragma once

#include <string_view>

namespace quill {

class ISpellHandler;
class Injector;

/// The handlers of card components, by name.
class SpellHandlerStrategy {
public:
    explicit SpellHandlerStrategy(Injector& injector) : injector_(injector) {}

    /// Throws for a name that stands for no handler.
    ISpellHandler& get(std::string_view name) const;

private:
    Injector& injector_;
};

}  // namespace quill
