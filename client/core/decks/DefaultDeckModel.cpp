/*
 * Registers the ready-made decks so that others can inject them.
 */
#include "client/core/decks/DefaultDeckModel.h"

namespace quill {

INJECTABLE(DefaultDeckModel)

}  // namespace quill
