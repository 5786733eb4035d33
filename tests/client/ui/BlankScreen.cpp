#include "tests/client/ui/Screen.h"

namespace client {

using test::BlankScreen;
INJECTABLE(BlankScreen)

}  // namespace client
