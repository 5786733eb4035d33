#pragma once

namespace platform {
class Files;
}

namespace quill {

/// The places of this client's own files, which the start-up maps.
struct StorageFolders {
    platform::Files& storage;
    /// May be emptied by the system.
    platform::Files& cache;
};

}  // namespace quill
