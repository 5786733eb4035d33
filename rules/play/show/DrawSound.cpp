/*
 * Plays one sound for each play(), 0.11 seconds apart: waiting_ counts those still due, and rest()
 * repeats until none is left.
 */
#include "rules/play/show/DrawSound.h"

#include <utility>

#include "rules/play/show/MatchSounds.h"

namespace quill {

INJECTABLE(DrawSound)

void DrawSound::play() {
    ++waiting_;
    if (!isResting_) rest();
}

void DrawSound::rest() {
    isResting_ = waiting_ > 0;
    if (!isResting_) return;
    --waiting_;
    sounds_->play("reverse_card_click");
    after(0.11, &DrawSound::rest);
}

}  // namespace quill
