/*
 * Holds one count of the screen lock until half a second after the latest begin().
 */
#include "client/controller/TapPause.h"

namespace quill {

INJECTABLE(TapPause)

void TapPause::begin() {
    constexpr double SECONDS = 0.5;
    beginLoadingForThis(Lock::SHOW);
    restart(SECONDS, &TapPause::end);
}

}  // namespace quill
