#pragma once

#include <algorithm>
#include <deque>
#include <string>
#include <string_view>
#include <vector>

#include "base/OrderedMap.h"
#include "base/TextMap.h"
#include "rules/state/content/CMSBasedModel.h"
#include "rules/state/content/Content.h"

namespace quill {

struct TableName {
    template <std::size_t LENGTH>
    consteval TableName(const char (&from)[LENGTH]) {
        std::copy_n(from, LENGTH, text);
    }
    char text[32] = {};
};

/// A model that answers with the rows of one content table, by name and version. The rows stay
/// where they are, so pointers to them hold as long as the content.
template <class Row, TableName TABLE>
class CMSTableModel : public CMSBasedModel {
public:
    /// The row, or null; of two rows of one name the later.
    const Row* get(std::string_view name, std::string_view version) {
        const TextMap<const Row*>& index = table(version).index;
        const auto found = index.find(name);
        return found == index.end() ? nullptr : found->second;
    }
    /// In the order of the content.
    std::vector<const Row*> all(std::string_view version) {
        std::vector<const Row*> rows;
        for (const Row& row : table(version).rows) rows.push_back(&row);
        return rows;
    }

protected:
    struct Table {
        std::deque<Row> rows;  // in the order of the content
        TextMap<const Row*> index;
    };
    const Table& table(std::string_view version) {
        if (const auto* known = tables_.find(version)) return **known;
        verify(version);
        return **tables_.find(version);
    }

    /// The rows by their field `ordinal`, then in the order of the content.
    std::vector<const Row*> byOrdinal(std::string_view version) {
        auto sorted = all(version);
        std::ranges::stable_sort(sorted, {}, [](const Row* row) { return row->ordinal; });
        return sorted;
    }

    /// Whether the row can be used; one that is refused is left out.
    virtual bool accept(const Row&) const { return true; }

    std::string_view key() const override { return TABLE.text; }
    bool isVersionLoaded(std::string_view version) const override {
        return tables_.contains(version);
    }
    void loadData(const json::value* data, const std::string& version) override {
        tables_[version] = cms_->content(version).template share<Table>(key(), [&] {
            const auto table = std::make_shared<Table>();
            forEachRow(data, [&](const json::object& content) {
                Row& row = table->rows.emplace_back();
                row.load(content);
                if (accept(row)) {
                    table->index[row.name] = &row;
                } else {
                    table->rows.pop_back();
                }
            });
            return table;
        });
    }

private:
    OrderedMap<std::shared_ptr<const Table>> tables_;  // by version
};

}  // namespace quill
