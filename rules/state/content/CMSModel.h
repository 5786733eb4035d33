#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "platform/data/JsonFwd.h"
#include "platform/events/Event.h"

namespace quill {

class Content;

struct CMSVersion {
    std::string version;
};

namespace CMSVersionEvent {
inline constexpr platform::Event<CMSVersion> LOADED{"CMSVersionEvent.LOADED"};
inline constexpr platform::Event<CMSVersion> DELETED{"cmsVersionDeleted"};
}  // namespace CMSVersionEvent

/// The content versions that are in memory. A match or a replay and the menus may use different
/// ones side by side, so every look-up names its version.
class CMSModel {
public:
    CMSModel();
    ~CMSModel();

    void set(const std::string& version, std::shared_ptr<const json::object> data);
    /// For a version that others use too.
    void set(const std::string& version, std::shared_ptr<const Content> content);
    std::shared_ptr<const json::object> get(std::string_view version) const;
    /// Throws when the version isn't there.
    const Content& content(std::string_view version) const;
    bool has(std::string_view version) const;
    /// Whether the version's texts are there in the language.
    bool hasLocale(std::string_view version, std::string_view locale) const;
    bool isVersionExist(std::string_view version) const;
    void throwExceptionIfNotExists(std::string_view version) const;
    /// The rows of the table (a list, or a map of rows by key); null when it is missing or empty.
    const json::value* getTable(std::string_view version, std::string_view table) const;

    /// Whether the table, a list or a map of rows, holds any.
    static bool hasRows(const json::value& table);

private:
    std::map<std::string, std::shared_ptr<const Content>, std::less<>> versions_;
};

}  // namespace quill
