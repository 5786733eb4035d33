#pragma once

#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "base/Injector.h"
#include "client/ui/Composer.h"
#include "client/ui/list/Scroller.h"

namespace quill {

/// What a list has to know of its rows.
template <class Row>
struct ListItems {
    /// Differs for each row: an item stays with its key when the data change.
    std::function<std::string(const Row&)> key;
    std::function<std::shared_ptr<platform::DisplayObject>(const Row&)> draw;
    /// Lets an item show newer data of its row. Without it, items stay as they were drawn.
    std::function<void(platform::DisplayObject&, const Row&)> update = {};
};

/// A list of rows of any type. `list->…` is the Scroller that shows them.
template <class Row>
class List {
public:
    List() = default;
    List(std::shared_ptr<Scroller> view, ListItems<Row> items)
        : view_(std::move(view)), data_(std::make_shared<Data>(std::move(items))) {
        // The view may outlive this handle, so it holds the data too.
        view_->setFunctions([data = data_](int row) { return data->items.draw(data->rows[row]); },
                            [data = data_](platform::DisplayObject& item, int row) {
                                if (data->items.update) data->items.update(item, data->rows[row]);
                            });
    }

    void setRows(std::vector<Row> rows) {
        std::vector<std::string> keys;
        for (const Row& row : rows) keys.push_back(data_->items.key(row));
        data_->rows = std::move(rows);
        view_->setKeys(std::move(keys));
    }
    const std::vector<Row>& rows() const { return data_->rows; }
    void removeRow(int index) {
        data_->rows.erase(data_->rows.begin() + index);
        view_->removeOneItem(index);
    }
    /// The row that the item shows; null for what is no item of this list.
    const Row* rowOf(const platform::DisplayObject& item) const {
        const int index = view_->getItemIndex(item);
        return index < 0 ? nullptr : &data_->rows[index];
    }

    /// Calls the function with the row whose item was tapped.
    void onSelect(std::function<void(const Row&)> selected) {
        view_->events().listen(ScrollerEvent::SELECT, view_->life(),
                               [data = data_, &view = *view_, selected](const ItemTouch& touch) {
                                   const Row row = data->rows[view.getItemIndex(*touch.item)];
                                   selected(row);
                               });
    }

    Scroller* operator->() const { return view_.get(); }
    const std::shared_ptr<Scroller>& view() const { return view_; }

private:
    struct Data {
        explicit Data(ListItems<Row> functions) : items(std::move(functions)) {}

        ListItems<Row> items;
        std::vector<Row> rows;
    };

    std::shared_ptr<Scroller> view_;
    std::shared_ptr<Data> data_;
};

template <class Row>
List<Row> Composer::addList(double x, double y, double width, double height,
                            const ListLayout& layout, ListItems<Row> items) {
    const auto view = drawer_->injector().template instantiate<Scroller>();
    view->setLayout(layout);
    view->resize(width, height);
    return {add(view, x, y), std::move(items)};
}

}  // namespace quill
