#pragma once

#include <optional>

#include "platform/display/DisplayObject.h"
#include "platform/tween/Ease.h"

namespace quill {

/// Where the items of a list lie. All numbers are design units.
struct ListLayout {
    static constexpr int AS_MANY_AS_FIT = -1;

    int columns = 1;
    /// Fills columns of so many cells from top to bottom, one after another, instead of rows.
    int rows = 0;
    double gapX = 0;
    double gapY = 0;
    bool scrollX = false;
    bool scrollY = false;
    /// The rows lie in the middle of the list.
    bool centerH = false;
    /// The first row's line is the middle of the list, and items hang on it by their pivot.
    bool centerV = false;
    /// Of the first cell.
    double offsetX = 0;
    double offsetY = 0;
    /// How far items are still seen beyond the edges.
    double paddingX = 0;
    double paddingY = 0;
    /// 0: as large as the first item.
    double cellWidth = 0;
    double cellHeight = 0;
    /// Later items lie above earlier ones, also after a touch.
    bool zSort = false;
    /// Every item is made at once, whatever one sees of the list.
    bool renderAll = false;
    /// Items that aren't seen are thrown away instead of hidden.
    bool destroyClippedItems = false;
};

/// The arrows beside a list.
struct ArrowLook {
    platform::Point back;  // the corners of the arrows
    platform::Point on;
    int step = 1;          // so many rows or columns
    double rowHeight = 0;  // where it isn't that of a row
    bool large = false;
};

/// How items move to their cells, and what else changes on the way.
struct ItemTween {
    double seconds;
    platform::TweenValues<platform::DisplayObject> values;
    platform::Ease ease = platform::Ease::QUAD_OUT;
    /// New items come from where they were made, instead of being in their cells at once.
    bool alsoNewItems = true;
};

}  // namespace quill
