/*
 * Draws ids from the injected random source.
 */
#include "base/GenericIdService.h"

#include "platform/data/Random.h"

namespace quill {

INJECTABLE(GenericIdService)

std::string GenericIdService::generateRandomString(std::size_t length) {
    return random_->text(length, platform::LETTERS_AND_DIGITS);
}

std::string GenericIdService::generateMockGuid() {
    // Hyphens are drawn like any other character, so they have no fixed places.
    return random_->text(32, std::string(platform::LETTERS_AND_DIGITS) + "-");
}

}  // namespace quill
