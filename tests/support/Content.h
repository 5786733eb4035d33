#pragma once

#include <cstdlib>
#include <filesystem>
#include <string>

#include "core/cms/CMSModel.h"
#include "platform/data/Json.h"
#include "platform/data/Xml.h"
#include "tests/support/Client.h"
#include "tests/support/Folder.h"

namespace test {

inline std::filesystem::path contentFolder() {
    const char* root = std::getenv("QUILL_ROOT");
    return std::filesystem::path(root ? root : ".") / "content";
}

/// The game's own content as one version, like the packing tool makes it.
inline json::object gameContent() {
    json::object version = {{"locale", "__all"}};
    for (const auto& entry : std::filesystem::directory_iterator(contentFolder() / "game")) {
        if (entry.path().extension() != ".json") continue;
        version[entry.path().stem().string()] = *platform::parseJson(readFile(entry.path()));
    }
    json::array& texts = version["Localization"].emplace_array();
    const auto file = platform::parseXml(readFile(contentFolder() / "game/texts/en-US.xml"));
    for (const auto& text : file->children) {
        texts.push_back({{"key", text.attribute("name")}, {"text", text.text}});
    }
    return version;
}

/// Puts a content version into the client, as if it had just been loaded.
inline void loadContent(Client& client, json::object tables, const std::string& version = "1") {
    client.get<client::CMSModel>().set(version,
                                       std::make_shared<const json::object>(std::move(tables)));
    client.send(client::CMSVersionEvent::LOADED, {version});
}
inline void loadContent(Client& client, const char* tables, const std::string& version = "1") {
    loadContent(client, platform::parseJson(tables)->get_object(), version);
}

}  // namespace test
