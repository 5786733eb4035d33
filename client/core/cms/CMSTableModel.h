#pragma once

#include <deque>
#include <map>
#include <string>
#include <string_view>
#include <unordered_map>

#include "core/cms/CMSBasedModel.h"

namespace client {

/// The rows of one content table, in the table's order and by name. Of two rows of one name the
/// later is found. Rows stay where they are, so pointers to them hold as long as the client.
template <class Row>
class CMSRows {
public:
    Row& add(const json::object& data) {
        Row& row = rows_.emplace_back();
        row.load(data);
        index_[row.name] = &row;
        return row;
    }
    const Row* find(std::string_view name) const {
        const auto found = index_.find(name);
        return found == index_.end() ? nullptr : found->second;
    }
    const std::deque<Row>& all() const { return rows_; }

private:
    std::deque<Row> rows_;
    std::unordered_map<std::string_view, const Row*> index_;  // the keys are the rows' own names
};

/// A model that answers with the rows of one content table, by name and version.
template <class Row>
class CMSTableModel : public CMSBasedModel {
public:
    /// The row, or null.
    const Row* get(std::string_view name, std::string_view version) {
        return rows(version).find(name);
    }

protected:
    const CMSRows<Row>& rows(std::string_view version) {
        auto found = versions_.find(version);
        if (found == versions_.end()) {
            verify(version);
            found = versions_.find(version);
        }
        return found->second;
    }

    bool isVersionLoaded(std::string_view version) const override {
        return versions_.find(version) != versions_.end();
    }
    void loadData(const json::value* data, const std::string& version) override {
        CMSRows<Row>& rows = versions_[version];
        forEachRow(data, [&](const json::object& row) { rows.add(row); });
    }

private:
    std::map<std::string, CMSRows<Row>, std::less<>> versions_;
};

}  // namespace client
