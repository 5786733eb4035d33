#pragma once

#include "client/ui/Composer.h"
#include "platform/display/Container.h"

namespace quill {

/// A part of a screen that is made of parts itself. What screens share (a card, a badge, a row of a
/// list) is a class of its own on this base.
class Group : public platform::Container, public Composer {
public:
    Group() : Composer(static_cast<platform::Container&>(*this)) {}
};

}  // namespace quill
