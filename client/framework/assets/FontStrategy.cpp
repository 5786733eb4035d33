#include "client/framework/assets/FontStrategy.h"

#include "base/ClassInfo.h"

namespace quill {

INJECTABLE(FontStrategy)

void FontStrategy::setReady() {
    ready_ = true;
    send(COMPLETE);
}

}  // namespace quill
