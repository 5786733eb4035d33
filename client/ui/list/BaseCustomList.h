#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

#include "base/Inject.h"
#include "client/ui/list/ListLayout.h"
#include "platform/data/Geometry.h"
#include "platform/display/Container.h"
#include "platform/display/Touch.h"
#include "platform/events/Event.h"
#include "platform/tween/Tweener.h"

namespace platform {
class Clock;
class Display;
class DisplayObject;
class NativeStage;
struct Pointer;
}  // namespace platform

namespace quill {

struct ItemTouch {
    std::shared_ptr<platform::DisplayObject> item;  // may be none
    platform::Point stage;
};

/// What lists tell of their items.
namespace ScrollerEvent {
/// A short touch that didn't travel.
inline constexpr platform::Event<ItemTouch> SELECT{"ScrollerEvent.SELECT"};
inline constexpr platform::Event<ItemTouch> TOUCH_BEGIN{"ScrollerEvent.TOUCH_BEGIN"};
/// Without an item when the finger has travelled.
inline constexpr platform::Event<ItemTouch> TOUCH_END{"ScrollerEvent.TOUCH_END"};
/// A finger has rested on the item for a moment, or the mouse where the list wants that.
inline constexpr platform::Event<ItemTouch> HELD{"ScrollerEvent.HELD"};
inline constexpr platform::Event<ItemTouch> HOLD_OVER{"ScrollerEvent.HOLD_OVER"};
/// Anywhere on the window; with the item under the mouse.
inline constexpr platform::Event<ItemTouch> RIGHT_CLICK{"ScrollerEvent.RIGHT_CLICK"};
inline constexpr platform::Event<ItemTouch> MOUSE_OVER{"ScrollerEvent.MOUSE_OVER"};
inline constexpr platform::Event<ItemTouch> MOUSE_HOVER{"ScrollerEvent.MOUSE_HOVER"};
inline constexpr platform::Event<ItemTouch> MOUSE_OUT{"ScrollerEvent.MOUSE_OUT"};
}  // namespace ScrollerEvent

/// Shows rows of data as items in cells. Items are made when they come near the part that one sees,
/// and keep their row's key: new data reuse them. List knows the data, Scroller moves them.
class BaseCustomList : public platform::Container {
public:
    BaseCustomList();
    void postConstruct();

    /// The part of the list that one sees; a side of 0 shows everything.
    void resize(double width, double height);
    double width() const override { return width_; }
    double height() const override { return height_; }

    const ListLayout& layout() const { return layout_; }
    void setLayout(ListLayout layout);
    /// Items glide to their cells when the data change; the second tween runs beside the first.
    void setTween(std::optional<ItemTween> tween, std::optional<ItemTween> second = {});

    using Item = std::shared_ptr<platform::DisplayObject>;
    using DrawFunction = std::function<Item(int row)>;
    using UpdateFunction = std::function<void(platform::DisplayObject& item, int row)>;

    /// How an item is made of its row, and made to show a newer one.
    void setFunctions(DrawFunction draw, UpdateFunction update);
    /// New data: what has a key of the last ones keeps its item and is updated.
    void setKeys(std::vector<std::string> keys);
    /// Takes the row out at once; the others close the gap at the next redraw.
    void removeOneItem(int index);

    int length() const { return static_cast<int>(rows_.size()); }
    /// None for a row whose item isn't made yet.
    std::shared_ptr<platform::DisplayObject> getItemAt(int index) const;
    /// -1 for what is no item of this list.
    int getItemIndex(const platform::DisplayObject& item) const;
    /// Puts all items into their cells.
    void redrawList(bool withTweens = true);

    /// Lends an item to another view: its cell stays empty until returnItem().
    void borrowItem(const platform::DisplayObject& item);
    void returnItem();

    double columnPitch() const;
    double rowPitch() const;
    double totalWidth() const;
    double totalHeight() const;

    /// The touch that is going on selects nothing any more.
    void forgetTouch() { touched_ = nullptr; }
    /// A mouse that rests on an item holds it, too.
    bool heldByMouse = false;
    /// Whether a finger that comes down there means this list.
    bool takesTouchAt(platform::Point stage) const;

    void dispose() override;

protected:
    /// Goes back to the first cell for new rows: the old ones aren't built once more.
    void beginAnew();
    /// Makes one more item that isn't seen yet; false when all are made.
    bool buildAhead();

    /// Moves all items; 0 shows the first cell at its place, less what lies further on.
    void scrollTo(double x, double y);
    /// The farthest way back, never above 0.
    platform::Point minScroll() const;

    // For who scrolls: a touch that began on the list, or on something beneath it.
    virtual void touchBegin(platform::Point) {}
    virtual void touchMove(platform::Point) {}
    virtual void touchEnd() {}
    /// From the stage to the list's own units.
    platform::Point toList(platform::Point stage) const { return stageToLocal(stage); }

    Inject<platform::Display> display_;
    Inject<platform::Tweener> tweener_;

private:
    struct Entry {
        Item item;
        bool stale = true;   // to be made or updated before it is seen
        bool ahead = false;  // made, but never seen yet
    };
    struct Cell {
        double x, y;  // the middle of its upper edge
    };

    void onAdded();
    void onRemoved();
    void onStageTouch(const platform::TouchEvent& event);
    void onItemTouch(const platform::TouchEvent& event);
    void onRightClick(const platform::Pointer& pointer);
    void beginHold(const Item& item, platform::Point place);
    void endHold(platform::Point place);
    bool means(const platform::DisplayObject& touched, platform::Point stage) const;
    bool isBeneath(const platform::DisplayObject& touched) const;
    Item itemOf(const platform::Touch& touch) const;

    /// Makes the row's item, or updates it; true when it is new.
    bool build(int row);
    void adopt(const Item& item);
    void drop(Entry& entry, bool dispose);
    void show(int row, bool withTweens);
    void hide(int row);
    void place(const Item& item, Cell cell, bool withTweens);
    void glide(const Item& item, const ItemTween& tween, std::optional<Cell> to);
    Cell cell(int row) const;
    int cellsPerColumn() const;
    /// The rows that may be seen now: the first, and the one behind the last.
    std::pair<int, int> seenRows() const;
    void sortItems();

    Inject<platform::Clock> clock_;
    Inject<platform::NativeStage> native_;

    DrawFunction draw_;
    UpdateFunction update_;
    std::shared_ptr<platform::Container> content_;
    ListLayout layout_;
    std::optional<ItemTween> tween_;
    std::optional<ItemTween> secondTween_;
    double width_ = 0;
    double height_ = 0;
    double itemWidth_ = 0;
    double itemHeight_ = 0;

    std::unordered_map<std::string, Entry> entries_;  // by key
    std::vector<std::string> keys_;
    std::vector<Entry*> rows_;
    std::pair<int, int> seen_;
    int nextAhead_ = 0;
    bool isOutdated_ = false;  // items aren't in their cells
    Entry* borrowed_ = nullptr;

    Item touched_;
    platform::Point touchPlace_;
    std::int32_t touchTime_ = 0;
    Item hovered_;
    Item held_;
    platform::Lifetime hold_;
    platform::Lifetime onStage_;
};

}  // namespace quill
