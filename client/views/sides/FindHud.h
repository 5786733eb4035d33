#pragma once

#include <memory>

#include "client/controller/ViewController.h"

namespace quill {

/// The part of that class on the screen of the match, or null.
template <class Part>
std::shared_ptr<Part> findHud(ViewController& views) {
    for (const auto& display : views.getMainDisplayList()) {
        const auto* screen = dynamic_cast<const platform::Container*>(display.get());
        const auto part = screen ? screen->find<Part>() : nullptr;
        if (part) return part;
    }
    return nullptr;
}

}  // namespace quill
