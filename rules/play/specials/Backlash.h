#pragma once

#include "base/Inject.h"

namespace quill {

class EffectsProvider;
struct Strike;

/// Some attackers hurt themselves when they strike. Nothing protects them from it.
class Backlash {
public:
    void execute(const Strike& strike) const;

private:
    Inject<EffectsProvider> effects_;
};

}  // namespace quill
