#include "client/controller/TapPause.h"

namespace quill {

INJECTABLE(TapPause)

void TapPause::begin() {
    constexpr double SECONDS = 0.5;
    beginLoadingForThis();
    restart(SECONDS, &TapPause::end);
}

}  // namespace quill
