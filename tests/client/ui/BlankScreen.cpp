/*
 * Makes BlankScreen injectable once, for the tests that include its header.
 */
#include "tests/client/ui/Screen.h"

namespace quill {

using test::BlankScreen;
INJECTABLE(BlankScreen)

}  // namespace quill
