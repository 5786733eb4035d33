#pragma once

#include "client/ui/list/List.h"
#include "client/views/popups/SpecialPopupView.h"

namespace quill {

/// A page in the middle of the screen: a title, and below it a list that fills the rest.
class PagePopup : public SpecialPopupView {
protected:
    PagePopup(double width, double height) : width_(width), height_(height) {}

    void init() override;
    void composePage(const std::string& title);
    template <class Row>
    List<Row> addRows(double rowWidth, double gap, ListItems<Row> items) {
        return addList<Row>(-rowWidth / 2, HEAD - height_ / 2, rowWidth, height_ - HEAD - FOOT,
                            {.gapY = gap, .scrollY = true, .centerH = true}, std::move(items));
    }
    /// What one reads where there are no rows.
    void sayInstead(const std::string& text);

private:
    static constexpr double HEAD = 80;
    static constexpr double FOOT = 24;

    double width_;
    double height_;
};

}  // namespace quill
