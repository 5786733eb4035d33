#include "platform/app/SystemRuntime.h"

#include <SDL.h>
#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <system_error>

namespace platform {
namespace {

const char* localeVariable() {
    for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        const char* value = std::getenv(name);
        if (value && *value) return value;
    }
    return "";
}

}  // namespace

std::string localeOf(const char* variable) {
    std::string name = variable;
    name = name.substr(0, name.find_first_of(".@"));
    if (name.size() < 2 || name == "POSIX") return "en-US";
    for (char& c : name) {
        if (c == '_') c = '-';
    }
    return name;
}

SystemRuntime::SystemRuntime() { localeName = localeOf(localeVariable()); }

SystemRuntime::~SystemRuntime() { forgetEnded(); }

void SystemRuntime::setKeepAwake(bool awake) {
    MemoryRuntime::setKeepAwake(awake);
    awake ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
}

Done SystemRuntime::openAddress(const std::string& address) {
    if (auto allowed = MemoryRuntime::openAddress(address); !allowed) return allowed;
    return openWithDesktop(address);
}

Done SystemRuntime::openFile(const std::string& path) {
    std::error_code error;
    // An absolute path can't be taken for an option.
    const auto whole = std::filesystem::canonical(path, error);
    if (error) return Error{path + ": " + error.message(), error.value()};
    return openWithDesktop(whole);
}

Done SystemRuntime::openWithDesktop(const std::string& what) {
    forgetEnded();
    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    posix_spawn_file_actions_addopen(&files, STDIN_FILENO, "/dev/null", O_RDONLY, 0);
    posix_spawn_file_actions_addclosefrom_np(&files, STDERR_FILENO + 1);
    std::string program = "xdg-open";
    std::string argument = what;
    char* arguments[] = {program.data(), argument.data(), nullptr};
    pid_t child = 0;
    const int failure = posix_spawnp(&child, program.c_str(), &files, nullptr, arguments, environ);
    posix_spawn_file_actions_destroy(&files);
    if (failure) return Error{"xdg-open doesn't start: " + std::string(strerror(failure)), failure};
    started_.push_back(child);
    return done();
}

void SystemRuntime::forgetEnded() {
    std::erase_if(started_, [](pid_t child) { return waitpid(child, nullptr, WNOHANG) != 0; });
}

}  // namespace platform
