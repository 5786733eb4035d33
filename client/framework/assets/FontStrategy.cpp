#include "framework/assets/FontStrategy.h"

#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(FontStrategy)

void FontStrategy::setReady() {
    ready_ = true;
    send(COMPLETE);
}

}  // namespace client
