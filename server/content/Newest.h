#pragma once

#include <memory>

#include "rules/state/content/Content.h"
#include "server/content/Versions.h"

namespace server {

/// What a feature reads of a content version: `Rows` is made of its tables, once.
template <class Rows>
const Rows& readOnce(const quill::Content& content) {
    return *content.template share<Rows>(
        {}, [&] { return std::make_shared<const Rows>(*content.tables()); });
}

/// The same of the newest content, which stays as long as the server runs.
template <class Rows>
const Rows& newest(Versions& versions) {
    return readOnce<Rows>(*versions.content(versions.newest()));
}

}  // namespace server
