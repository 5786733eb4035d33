#pragma once

#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

#include "platform/data/Result.h"
#include "wire/PayloadKey.h"

namespace apps {

/// What differs from one start to the next. Read from lines like "host = 127.0.0.1", and from the
/// command line, where every setting is an option: "--host 127.0.0.1".
struct Settings {
    Settings();

    /// Which build is played: android, ios, pc or amazon.
    std::string os = "android";

    std::string host = "127.0.0.1";
    int api = 0;  // the ports of its servers
    int game = 0;
    int meta = 0;
    int chat = 0;
    int content = 0;

    /// The packaged files, and what the client itself keeps.
    std::filesystem::path packaged;
    std::filesystem::path storage;
    std::filesystem::path cache;

    /// The analytics service; without its address nothing is sent. Lists have commas.
    std::string analytics;
    std::string analyticsKey;
    std::string analyticsExcluded;
    /// Players who may log in to the accounts of others, if the server agrees.
    std::string administrators;
    /// The game's web site, as https://quillmarch.example; without it, nothing that would open it
    /// is shown.
    std::string webSite;

    /// 32 letters and digits with which the server enciphers what only the game may read.
    std::string payloadKey = quill::PAYLOAD_KEY;

    int width = 1136;
    int height = 640;
    bool isSized = false;  // by the two
    bool fullScreen = false;
    bool isModeSet = false;  // by that
    bool realTime = true;    // it passes as outside; no option

    platform::Done set(std::string_view name, std::string_view value);
    /// Lines that begin with # say nothing.
    platform::Done readLines(std::string_view text);
    platform::Done readFile(const std::filesystem::path& file);
    /// Takes "--settings FILE" and the options that are settings, and gives back all others.
    platform::Result<std::vector<std::string>> readArguments(int count, char** arguments);

    /// The names with their values, for the help of the programs.
    std::string describe() const;
};

}  // namespace apps
