/*
 * Keeps the content of each version by name and hands out its tables. The look-ups rest on get(),
 * for which a version set to null is as absent as one never set. For such a version content() and
 * getTable() throw, while has() and hasLocale() answer false.
 */
#include "rules/state/content/CMSModel.h"

#include <stdexcept>

#include "base/ClassInfo.h"
#include "platform/data/Json.h"
#include "rules/state/content/Content.h"

namespace quill {

INJECTABLE(CMSModel)

CMSModel::CMSModel() = default;
CMSModel::~CMSModel() = default;

void CMSModel::set(const std::string& version, std::shared_ptr<const json::object> data) {
    set(version, data ? std::make_shared<const Content>(std::move(data)) : nullptr);
}

// Replaces what the version had; pointers into the old content then hold only while someone else
// still owns it.
void CMSModel::set(const std::string& version, std::shared_ptr<const Content> content) {
    versions_[version] = std::move(content);
}

std::shared_ptr<const json::object> CMSModel::get(std::string_view version) const {
    const auto found = versions_.find(version);
    return found == versions_.end() || !found->second ? nullptr : found->second->tables();
}

const Content& CMSModel::content(std::string_view version) const {
    throwExceptionIfNotExists(version);
    return *versions_.find(version)->second;
}

bool CMSModel::has(std::string_view version) const { return get(version) != nullptr; }

bool CMSModel::hasLocale(std::string_view version, std::string_view locale) const {
    const auto data = get(version);
    if (!data) return false;
    const auto* own = platform::member(*data, "locale").if_string();
    // "__all" fits every language; a version without a "locale" text fits none.
    return own && (*own == "__all" || *own == locale);
}

bool CMSModel::isVersionExist(std::string_view version) const {
    return !version.empty() && has(version);
}

void CMSModel::throwExceptionIfNotExists(std::string_view version) const {
    if (!isVersionExist(version)) throw std::runtime_error("version does not exist");
}

const json::value* CMSModel::getTable(std::string_view version, std::string_view table) const {
    if (version.empty()) throw std::runtime_error("null version request");
    if (table.empty()) throw std::runtime_error("null table");
    throwExceptionIfNotExists(version);
    // The pointer from get() is a temporary, but versions_ still owns the content, so the rows
    // outlive this statement.
    const json::value& rows = platform::member(*get(version), table);
    return hasRows(rows) ? &rows : nullptr;
}

bool CMSModel::hasRows(const json::value& table) {
    return (table.is_array() && !table.get_array().empty()) ||
           (table.is_object() && !table.get_object().empty());
}

}  // namespace quill
