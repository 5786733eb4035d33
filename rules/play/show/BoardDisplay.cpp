/*
 * With no pictures to load, the default update calls back before it returns.
 */
#include "rules/play/show/BoardDisplay.h"

#include "base/ClassInfo.h"

namespace quill {

INJECTABLE(BoardDisplay)

void BoardDisplay::fastUpdate(std::function<void()> done) {
    if (done) done();
}

}  // namespace quill
