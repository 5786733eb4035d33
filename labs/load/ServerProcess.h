/*
 * Runs the server program as a child process for as long as the object lives. The constructor
 * starts it and waits for the line in which the server names its ports, so callers may connect as
 * soon as it returns. The readings of time and memory and the final stop go by the process id kept
 * here.
 */
#pragma once

#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <ctime>
#include <filesystem>
#include <fstream>
#include <stdexcept>
#include <string>

#include "server/Server.h"

extern char** environ;

/// The server's own process, as players have it.
class ServerProcess {
public:
    /// Takes any free ports, or those of a server that has ended.
    explicit ServerProcess(const std::filesystem::path& folder, const server::Ports& wanted = {}) {
        // Goes up from our own executable: X/labs/server-load finds X/apps/quillmarch-server,
        // whatever the current directory is.
        const std::string program =
            std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() /
            "apps/quillmarch-server";
        // The argument array holds pointers into these strings, so they must outlive the spawn
        // call.
        const std::string data = folder;
        const std::string api = std::to_string(wanted.api);
        const std::string game = std::to_string(wanted.game);
        const std::string meta = std::to_string(wanted.meta);
        const std::string chat = std::to_string(wanted.chat);
        // All players are at home here.
        const char* arguments[] = {program.c_str(), "--data", data.c_str(), "--api",
                                   api.c_str(),     "--game", game.c_str(), "--meta",
                                   meta.c_str(),    "--chat", chat.c_str(), "--people",
                                   "100000",        nullptr};
        int pipe[2];
        posix_spawn_file_actions_t actions;
        posix_spawn_file_actions_init(&actions);
        if (::pipe(pipe) != 0) throw std::runtime_error("no pipe");
        posix_spawn_file_actions_adddup2(&actions, pipe[1], STDOUT_FILENO);
        posix_spawn_file_actions_addopen(&actions, STDERR_FILENO, "/dev/null", O_WRONLY, 0);
        const int error = posix_spawn(&pid_, program.c_str(), &actions, nullptr,
                                      const_cast<char**>(arguments), environ);
        posix_spawn_file_actions_destroy(&actions);
        // With our writing end closed, a server that ends early gives the scan below an end of
        // file instead of an endless wait.
        close(pipe[1]);
        FILE* output = fdopen(pipe[0], "r");
        const bool isReady =
            error == 0 && std::fscanf(output, "ready api=%hu game=%hu meta=%hu chat=%hu",
                                      &ports.api, &ports.game, &ports.meta, &ports.chat) == 4;
        std::fclose(output);
        if (!isReady) throw std::runtime_error(program + " doesn't start");
    }
    // Waits until the server has ended, so its data folder may be removed after this.
    ~ServerProcess() {
        kill(pid_, SIGTERM);
        waitpid(pid_, nullptr, 0);
    }

    // Processor time since the server's start, over all its threads; subtract two readings to
    // judge a stretch of time.
    double cpuSeconds() const {
        clockid_t clock;
        timespec time{};
        clock_getcpuclockid(pid_, &clock);
        clock_gettime(clock, &time);
        return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
    }

    /// In bytes.
    std::size_t memory() const {
        // The second number counts resident pages: 1000 of them at 4096 bytes make 4096000.
        std::ifstream file("/proc/" + std::to_string(pid_) + "/statm");
        std::size_t all = 0, resident = 0;
        file >> all >> resident;
        return resident * std::size_t(sysconf(_SC_PAGESIZE));
    }

    server::Ports ports;

private:
    pid_t pid_ = 0;
};
