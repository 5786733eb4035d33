/*
 * Remembers the choice between live and test servers as a small JSON file in the storage folder.
 * atStart() reads it, while chooseOther() only writes it and leaves the running Config alone.
 */
#include "client/framework/config/ServerEnvironment.h"

#include "client/framework/config/Config.h"
#include "client/framework/config/StorageFolders.h"
#include "platform/data/Json.h"
#include "platform/files/Files.h"

namespace quill {

INJECTABLE(ServerEnvironment)

namespace {

constexpr const char* LIVE = "game";
constexpr const char* TEST = "stage";
constexpr const char* FILE_NAME = "__config_env";
constexpr const char* VALUE = "value";

}  // namespace

std::string ServerEnvironment::atStart(const platform::Files& storage, const std::string& ofBuild) {
    const auto file = storage.read(FILE_NAME);
    const auto kept = platform::parseJson(file.valueOr(""));
    // Just the two known names count; anything else in the file gives way to the build's
    // environment.
    for (const char* name : {LIVE, TEST}) {
        if (kept && platform::member(*kept, VALUE) == name) return name;
    }
    return ofBuild;
}

bool ServerEnvironment::isTest() const { return config_->env == TEST; }

void ServerEnvironment::chooseOther() {
    // Goes by the running environment, not by the file, so a second call before the restart writes
    // the same name again.
    const std::string kept = platform::writeJson(json::object{{VALUE, isTest() ? LIVE : TEST}});
    (void)folders_->storage.write(FILE_NAME, kept);
}

}  // namespace quill
