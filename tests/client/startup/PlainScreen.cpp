#include "tests/client/startup/PlainScreen.h"

namespace quill {

using test::PlainScreen;
INJECTABLE(PlainScreen)

}  // namespace quill
