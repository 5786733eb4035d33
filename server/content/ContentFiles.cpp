#include "server/content/ContentFiles.h"

#include <fmt/format.h>
#include <spdlog/spdlog.h>

#include "platform/data/Encoding.h"
#include "platform/files/Files.h"
#include "server/machine/Guests.h"
#include "server/machine/LogText.h"
#include "server/machine/OpenPort.h"

namespace server {

namespace {

constexpr std::string_view PATH = "/asset_bundles/";

struct Place {
    std::string_view begin;
    /// What every file there ends in.
    std::string_view end;
    std::string_view folder;
    /// Whether the files lie in folders of their own, whose names the packed content leaves out.
    bool hasFolders;
};

// The first that fits counts.
constexpr Place PLACES[] = {
    {"unzipped/extra_2/", "", "", false},
    {"dlc/icons/", ".png", "img/set_icons/", true},
    {"dlc/start_screens/", ".jpg", "img/start_screens/", false},
    {"dlc/packs/", ".png", "img/store/", false},
    {"dlc/popups/", ".png", "img/popups/", false},
    {"dlc/", ".jpg", "img/cards/", true},
    {"dlc/", ".mp3", "sound/", true},
    {"dlc/", ".png", "", true},
};

std::string_view typeOf(std::string_view path) {
    constexpr std::pair<std::string_view, std::string_view> TYPES[] = {{".png", "image/png"},
                                                                       {".jpg", "image/jpeg"},
                                                                       {".mp3", "audio/mpeg"},
                                                                       {".xml", "text/xml"}};
    for (const auto& [ending, type] : TYPES) {
        if (path.ends_with(ending)) return type;
    }
    return "application/octet-stream";
}

}  // namespace

std::string packedPath(std::string_view place) {
    for (const auto& [begin, end, folder, hasFolders] : PLACES) {
        if (!place.starts_with(begin) || !place.ends_with(end)) continue;
        place.remove_prefix(begin.size());
        if (hasFolders) {
            const auto slash = place.find('/');
            if (slash == place.npos) return {};
            place.remove_prefix(slash + 1);
        }
        return fmt::format("{}{}", folder, place);
    }
    return {};
}

std::uint16_t ContentFiles::open(const std::string& address, std::uint16_t port) {
    auto opened =
        machine_.network.serveHttp(address, port, [this](const auto& request, const auto& answer) {
            const auto send = [this, url = request.url, answer] { answer(find(url)); };
            const bool isServed = guests_.serve({addressOf(request.peer) + "/files"}, send);
            if (!isServed) answer({503, "busy", "text/plain"});
        });
    port_ = openPort(std::move(opened), "the content server", address, port);
    return port_->port();
}

platform::HttpReply ContentFiles::find(std::string_view url) const {
    const std::string path = platform::decodeUrl(url.substr(0, url.find('?')));
    const std::string packed =
        path.starts_with(PATH) ? packedPath(std::string_view(path).substr(PATH.size())) : "";
    if (!packed.empty()) {
        if (auto file = machine_.packaged.read(packed)) {
            return {200, std::move(*file), std::string(typeOf(packed))};
        }
    }
    machine_.log.warn("there is no content file {}", forLog(path, 200));
    return {404, "not found", "text/plain"};
}

}  // namespace server
