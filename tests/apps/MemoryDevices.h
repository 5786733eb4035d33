#pragma once

#include "apps/common/Machine.h"
#include "platform/files/MemoryFiles.h"
#include "tests/support/network/MemoryNetwork.h"

namespace test {

/// Devices that leave no trace outside of the test.
inline apps::Devices memoryDevices() {
    using namespace platform;
    return {std::make_unique<MemoryNetwork>(), makeSilentSoundDevice(),
            std::make_unique<MemoryFiles>(), std::make_unique<MemoryFiles>(),
            std::make_unique<MemoryFiles>()};
}

}  // namespace test
