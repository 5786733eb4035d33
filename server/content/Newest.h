#pragma once

#include <memory>

#include "rules/content/Content.h"
#include "server/content/Versions.h"

namespace server {

/// What a feature reads of the newest content: `Rows` is made of its tables, once.
template <class Rows>
const Rows& newest(Versions& versions) {
    const auto content = versions.content(versions.newest());
    // It stays as long as the server runs.
    return *content->template share<Rows>(
        {}, [&] { return std::make_shared<const Rows>(*content->tables()); });
}

}  // namespace server
