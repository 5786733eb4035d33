#pragma once

#include <string>

#include "platform/data/Json.h"
#include "rules/state/content/CMSModel.h"
#include "tests/support/Client.h"
#include "tests/support/Rules.h"

namespace test {

/// Puts a content version into the client, as if it had just been loaded.
inline void loadContent(Client& client, json::object tables, const std::string& version = "1") {
    client.get<quill::CMSModel>().set(version,
                                      std::make_shared<const json::object>(std::move(tables)));
    client.send(quill::CMSVersionEvent::LOADED, {version});
}
inline void loadContent(Client& client, const char* tables, const std::string& version = "1") {
    loadContent(client, platform::parseJson(tables)->get_object(), version);
}

}  // namespace test
