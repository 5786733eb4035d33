/*
 * Builds a model's index of a version once, by handing the version's table to loadData() unless
 * isVersionLoaded() says it stands, and walks tables of either shape.
 */
#include "rules/state/content/CMSBasedModel.h"

#include <stdexcept>

#include "platform/data/Json.h"

namespace quill {

void CMSBasedModel::verify(std::string_view version) {
    if (version.empty()) throw std::runtime_error("null version error");
    build(version);
}

void CMSBasedModel::build(std::string_view version) {
    if (!isVersionLoaded(version)) loadData(cms_->getTable(version, key()), std::string(version));
}

void CMSBasedModel::forEachRow(const json::value* rows,
                               const std::function<void(const json::object&)>& function) {
    if (!rows) return;
    // Entries that aren't objects are skipped, so stray values in a table don't reach the
    // callback.
    const auto visit = [&](const json::value& row) {
        if (row.is_object()) function(row.get_object());
    };
    if (rows->is_array()) {
        for (const json::value& row : rows->get_array()) visit(row);
    } else if (rows->is_object()) {
        for (const auto& [name, row] : rows->get_object()) visit(row);
    }
}

}  // namespace quill
