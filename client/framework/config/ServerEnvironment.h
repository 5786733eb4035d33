#pragma once

#include <string>

#include "base/Inject.h"

namespace platform {
class Files;
}

namespace quill {

class Config;
struct StorageFolders;

/// On which of the game's servers a desktop build plays: the live or the test ones. The player's
/// choice counts from the next start on.
class ServerEnvironment {
public:
    /// What was chosen, or else that of the build.
    static std::string atStart(const platform::Files& storage, const std::string& ofBuild);

    bool isTest() const;
    void chooseOther();

private:
    Inject<Config> config_;
    Inject<StorageFolders> folders_;
};

}  // namespace quill
