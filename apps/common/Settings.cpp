/*
 * Turns text into settings and back. One table ties each name to a member of Settings; set() looks
 * the name up there and lets the member's type choose how the value is read. Files and the command
 * line both end in set(), and describe() walks the same table. What is read later replaces what
 * came before, so an option after "--settings FILE" wins over the file.
 */
#include "apps/common/Settings.h"

#include <fmt/format.h>

#include <algorithm>
#include <cstdlib>
#include <fstream>
#include <sstream>
#include <variant>

#include "platform/data/ReadNumber.h"

namespace apps {
namespace {

using platform::Done;
using platform::done;
using platform::Error;
using std::filesystem::path;

using Member =
    std::variant<std::string Settings::*, int Settings::*, bool Settings::*, path Settings::*>;

// A new setting needs a row here besides its member; a type that Member doesn't list yet also
// needs a read() of its own.
constexpr struct {
    std::string_view name;
    Member member;
} SETTINGS[] = {
    {"os", &Settings::os},
    {"host", &Settings::host},
    {"api", &Settings::api},
    {"game", &Settings::game},
    {"meta", &Settings::meta},
    {"chat", &Settings::chat},
    {"content", &Settings::content},
    {"packaged", &Settings::packaged},
    {"storage", &Settings::storage},
    {"cache", &Settings::cache},
    {"width", &Settings::width},
    {"height", &Settings::height},
    {"fullscreen", &Settings::fullScreen},
    {"analytics", &Settings::analytics},
    {"analytics-key", &Settings::analyticsKey},
    {"analytics-excluded", &Settings::analyticsExcluded},
    {"administrators", &Settings::administrators},
    {"web-site", &Settings::webSite},
    {"payload-key", &Settings::payloadKey},
};

constexpr std::string_view SYSTEMS[] = {"android", "ios", "pc", "amazon"};

/// A folder below the one that the system sets aside for such files.
path folder(const char* variable, const char* usual, const char* own) {
    const char* named = std::getenv(variable);
    const char* home = std::getenv("HOME");
    // An empty variable counts as unset. Without HOME as well, the storage folder becomes
    // /tmp/.local/share/quillmarch/client.
    const path base = named && *named ? path(named) : path(home ? home : "/tmp") / usual;
    return base / "quillmarch" / own;
}

// Serves the ports and the size of the window alike. Text that is no number becomes -1 and so
// fails the range check; 65535 passes, 65536 doesn't.
bool read(std::string_view text, int& number) {
    number = platform::readNumber<int>(text).value_or(-1);
    return number >= 0 && number <= 65535;
}

bool read(std::string_view text, bool& value) {
    value = text == "true";
    return value || text == "false";
}

bool read(std::string_view text, std::string& value) {
    value = text;
    return true;
}

bool read(std::string_view text, path& value) {
    value = text;
    return !text.empty();
}

// The carriage return is among the blanks so that files with Windows line ends work. In " pc\r"
// the first letter is at 1 and the last at 2, and 2 - 1 + 1 gives the two letters.
std::string_view trim(std::string_view text) {
    constexpr std::string_view BLANKS = " \t\r";
    const auto begin = text.find_first_not_of(BLANKS);
    if (begin == text.npos) return {};
    return text.substr(begin, text.find_last_not_of(BLANKS) - begin + 1);
}

}  // namespace

Settings::Settings()
    : storage(folder("XDG_DATA_HOME", ".local/share", "client")),
      cache(folder("XDG_CACHE_HOME", ".cache", "client")) {
    // The programs lie in build/SOMETHING/apps; all builds share the packaged files.
    std::error_code error;
    // From build/debug/apps/client the three steps up lead to build, so packaged becomes
    // build/content. With an error code the call doesn't throw: if the link can't be read, program
    // is empty and packaged is just "content", below the working folder.
    const path program = std::filesystem::read_symlink("/proc/self/exe", error);
    packaged = program.parent_path().parent_path().parent_path() / "content";
}

Done Settings::set(std::string_view name, std::string_view value) {
    for (const auto& setting : SETTINGS) {
        if (setting.name != name) continue;
        // Tested before the visit, so that an unknown system never reaches the member.
        const bool known = name != "os" || std::ranges::find(SYSTEMS, value) != std::end(SYSTEMS);
        const bool good =
            known &&
            std::visit([&](auto member) { return read(value, this->*member); }, setting.member);
        // The flags tell a chosen value from the default one, even where the two are equal.
        if (good && (name == "width" || name == "height")) isSized = true;
        if (good && name == "fullscreen") isModeSet = true;
        if (good) return done();
        return Error{fmt::format("\"{}\" is no value for the setting \"{}\"", value, name)};
    }
    return Error{fmt::format("there is no setting \"{}\"", name)};
}

Done Settings::readLines(std::string_view text) {
    int number = 0;
    while (!text.empty()) {
        const auto end = text.find('\n');
        const auto line = trim(text.substr(0, end));
        text.remove_prefix(end == text.npos ? text.size() : end + 1);
        // Counted before blank lines and remarks are skipped, so that the number in an error is
        // the one an editor shows.
        ++number;
        if (line.empty() || line.starts_with('#')) continue;
        // Only the first "=" divides the line, so a value may hold more of them.
        const auto equals = line.find('=');
        if (equals == line.npos) return Error{fmt::format("line {}: \"=\" is missing", number)};
        const auto read = set(trim(line.substr(0, equals)), trim(line.substr(equals + 1)));
        if (!read) return Error{fmt::format("line {}: {}", number, read.error().text)};
    }
    return done();
}

Done Settings::readFile(const path& file) {
    std::ifstream stream(file);
    std::stringstream text;
    text << stream.rdbuf();
    // An empty file sets the fail bit of text, not that of stream, and so passes as a file without
    // settings.
    if (!stream) return Error{fmt::format("the settings in {} can't be read", file.string())};
    const auto read = readLines(text.str());
    return read ? read : Error{fmt::format("{}, {}", file.string(), read.error().text)};
}

platform::Result<std::vector<std::string>> Settings::readArguments(int count, char** arguments) {
    std::vector<std::string> others;
    for (int i = 1; i < count; ++i) {
        const std::string_view argument = arguments[i];
        const auto name = argument.substr(argument.starts_with("--") ? 2 : 0);
        const bool known = name == "settings" || std::ranges::any_of(SETTINGS, [&](const auto& s) {
                               return s.name == name;
                           });
        // Words without "--" and unknown options are left to the caller, in their order.
        if (name == argument || !known) {
            others.emplace_back(argument);
            continue;
        }
        // The next argument is the value whatever it looks like: "--host --width" sets the host to
        // "--width".
        if (++i == count) return Error{fmt::format("{} needs a value", argument)};
        const auto read = name == "settings" ? readFile(arguments[i]) : set(name, arguments[i]);
        if (!read) return read.error();
    }
    return others;
}

std::string Settings::describe() const {
    std::string text;
    for (const auto& setting : SETTINGS) {
        const auto show = [&](auto member) {
            if constexpr (std::is_same_v<decltype(member), path Settings::*>) {
                return (this->*member).string();
            } else {
                return fmt::to_string(this->*member);
            }
        };
        // 18 is the length of "analytics-excluded", the longest name, so the values stand in one
        // column.
        text += fmt::format("  --{:<18} {}\n", setting.name, std::visit(show, setting.member));
    }
    return text;
}

}  // namespace apps
