/*
 * Makes random texts to serve as ids; it neither remembers them nor checks for duplicates.
 */
#pragma once

#include <cstddef>
#include <string>

#include "base/Inject.h"

namespace platform {
class Random;
}

namespace quill {

/// Random ids.
class GenericIdService {
public:
    std::string getNewId() { return generateRandomString(16); }
    std::string generateRandomString(std::size_t length);
    std::string generateMockGuid();

private:
    // Still empty in a constructor.
    Inject<platform::Random> random_;
};

}  // namespace quill
