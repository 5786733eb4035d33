/*
 * Keeps one item per keyed row, lays the items out as a grid inside content_, and turns touches
 * into ScrollerEvents. New keys mark their entries stale; redrawList() then has show() build or
 * update the rows within the clip and place them, while hide() puts the others away. Scrolling
 * moves content_ alone, so items keep their cells and only rows that enter or leave the view are
 * handled. Items leave their entries through drop(), which also clears the pointers to them.
 * Touches on content_ give hover, hold and selection; touches on the stage feed the hooks for
 * scrolling.
 */
#include "client/ui/list/BaseCustomList.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>
#include <unordered_set>

#include "client/ui/list/IPoolable.h"
#include "platform/app/NativeStage.h"
#include "platform/display/Display.h"
#include "platform/tween/Clock.h"

namespace quill {

namespace {

constexpr double LEEWAY = 30;  // design units that a finger may travel and still select
constexpr std::int32_t LONGEST_SELECTION = 500;  // milliseconds
constexpr double HOLD_SECONDS = 0.2;
// Smaller than LEEWAY: a finger that has travelled 10 units can't start a hold any more, but may
// still select.
constexpr double HOLD_LEEWAY = 8;

double distance(platform::Point a, platform::Point b) { return std::hypot(a.x - b.x, a.y - b.y); }

}  // namespace

BaseCustomList::BaseCustomList() : content_(std::make_shared<platform::Container>()) {
    addChild(content_);
}

void BaseCustomList::postConstruct() {
    events().listen(platform::DisplayEvent::ADDED_TO_STAGE, life(), this, &BaseCustomList::onAdded);
    events().listen(platform::DisplayEvent::REMOVED_FROM_STAGE, life(), this,
                    &BaseCustomList::onRemoved);
    content_->events().listen(platform::TOUCH, life(), this, &BaseCustomList::onItemTouch);
    // If the list is on the stage already, ADDED_TO_STAGE has passed and won't start the stage
    // listeners.
    if (isOnStage()) onAdded();
}

// --- What is shown

void BaseCustomList::setFunctions(DrawFunction draw, UpdateFunction update) {
    draw_ = std::move(draw);
    update_ = std::move(update);
}

void BaseCustomList::resize(double width, double height) {
    width_ = width;
    height_ = height;
    setLayout(layout_);
}

void BaseCustomList::setLayout(ListLayout layout) {
    layout_ = layout;
    if (width_ > 0 && height_ > 0) {
        // The padding widens the view on both sides: a width of 100 with paddingX 10 gives a clip
        // from -10 to 110.
        setClip(platform::Rectangle{-layout_.paddingX, -layout_.paddingY,
                                    width_ + 2 * layout_.paddingX, height_ + 2 * layout_.paddingY});
    } else {
        setClip({});
    }
    redrawList();
}

void BaseCustomList::setTween(std::optional<ItemTween> tween, std::optional<ItemTween> second) {
    tween_ = std::move(tween);
    secondTween_ = std::move(second);
}

// Compares old and new keys: entries whose key is gone are dropped, the rest keep their item and
// wait for an update. Keys must differ, as two equal ones would put the same entry, and so the
// same item, into two rows.
void BaseCustomList::setKeys(std::vector<std::string> keys) {
    const std::unordered_set<std::string_view> kept(keys.begin(), keys.end());
    for (auto entry = entries_.begin(); entry != entries_.end();) {
        if (kept.contains(entry->first)) {
            ++entry;
        } else {
            drop(entry->second, true);
            entry = entries_.erase(entry);
        }
    }
    rows_.clear();
    for (const auto& key : keys) {
        // The map's elements stay where they are when others are added or erased, so rows_ may
        // point into it.
        Entry& entry = entries_[key];
        entry.stale = true;
        rows_.push_back(&entry);
    }
    keys_ = std::move(keys);
    nextAhead_ = 0;
    redrawList();
    sortItems();
}

// An index out of range throws before anything has changed. The item is taken out but not
// disposed. The others become stale because their row numbers have shifted.
void BaseCustomList::removeOneItem(int index) {
    drop(*rows_.at(index), false);
    entries_.erase(keys_[index]);
    keys_.erase(keys_.begin() + index);
    rows_.erase(rows_.begin() + index);
    for (Entry* entry : rows_) entry->stale = true;
    // Counts all rows as seen, so that the next scrollTo() hides whichever are outside the view.
    seen_ = {0, length()};
}

void BaseCustomList::redrawList(bool withTweens) {
    isOutdated_ = false;
    if (disposed() || rows_.empty()) return;
    build(0);  // it tells how large a cell is
    seen_ = seenRows();
    for (int row = 0; row < length(); ++row) {
        const bool isSeen = seen_.first <= row && row < seen_.second;
        isSeen ? show(row, withTweens) : hide(row);
    }
}

void BaseCustomList::beginAnew() {
    // The items on show belong to the old position. The flag leaves the work to the next
    // redrawList(), or makes the next scrollTo() do a full one even if the position is the same.
    isOutdated_ |= content_->x() != 0 || content_->y() != 0;
    content_->moveTo(0, 0);
}

void BaseCustomList::scrollTo(double x, double y) {
    // Whole pixels keep letters sharp.
    const platform::Matrix matrix = toStage();
    // Rounds in stage pixels, then goes back to list units: at a scale of 1.5, -10.5 becomes
    // -15.75, then -16, then about -10.67.
    x = std::round(x * matrix.a) / matrix.a;
    y = std::round(y * matrix.d) / matrix.d;
    if (x == content_->x() && y == content_->y() && !isOutdated_) return;
    content_->moveTo(x, y);
    if (isOutdated_) return redrawList(false);
    if (rows_.empty()) return;
    // Needs content_ to have moved already, since seenRows() reads its position. From {0, 6} to
    // {2, 8}, rows 0 and 1 are hidden and 6 and 7 shown.
    const auto before = std::exchange(seen_, seenRows());
    for (int row = before.first; row < before.second; ++row) {
        if (row < seen_.first || row >= seen_.second) hide(row);
    }
    for (int row = seen_.first; row < seen_.second; ++row) {
        if (row < before.first || row >= before.second) show(row, false);
    }
}

// Does nothing for a row that isn't stale, so callers may ask as often as they like. An item that
// exists is updated in place and doesn't count as new. draw_ must return an item, because adopt()
// reads its size.
bool BaseCustomList::build(int row) {
    Entry& entry = *rows_[row];
    if (!entry.stale) return false;
    entry.stale = false;
    // Another view has taken it for good.
    if (entry.item && &entry != borrowed_ && entry.item->parent() != content_.get()) {
        drop(entry, false);
    }
    if (entry.item) {
        if (update_) update_(*entry.item, row);
        return false;
    }
    entry.item = draw_(row);
    adopt(entry.item);
    return true;
}

void BaseCustomList::adopt(const Item& item) {
    if (auto* pooled = dynamic_cast<IPoolable*>(item.get())) pooled->addReference();
    // The first item in an empty content_ sets the cell size where the layout gives none, which is
    // why redrawList() builds row 0 first.
    if (content_->count() == 0) {
        itemWidth_ = item->width();
        itemHeight_ = item->height();
    }
    // Items hang on the middle of their upper edge, unless they know better.
    if (item->pivotX() == 0) {
        const auto bounds = item->contentBounds();
        item->setPivotX(bounds.x + bounds.width / 2);
    }
    content_->addChild(item);
}

// The local pointer keeps the item alive until the end. Its parent is read before removeChild()
// changes it. A pooled item is disposed only when no holder is left, any other only if it still
// hung in this list, since otherwise another view has it.
void BaseCustomList::drop(Entry& entry, bool dispose) {
    const Item item = std::exchange(entry.item, nullptr);
    if (!item) return;
    if (&entry == borrowed_) borrowed_ = nullptr;
    if (hovered_ == item) hovered_ = nullptr;
    if (touched_ == item) touched_ = nullptr;
    const bool isOwn = item->parent() == content_.get();
    auto* pooled = dynamic_cast<IPoolable*>(item.get());
    if (pooled) pooled->removeReference();
    if (isOwn) content_->removeChild(*item);
    if (dispose && (pooled ? pooled->refCount() == 0 : isOwn)) item->dispose();
}

void BaseCustomList::show(int row, bool withTweens) {
    const bool isNew = build(row);
    Entry& entry = *rows_[row];
    if (!entry.item || &entry == borrowed_) return;
    // An item from buildAhead() was never in a cell, so its first showing puts it there at once
    // instead of letting it glide in.
    const bool wasSeen = !std::exchange(entry.ahead, false);
    const bool glides = withTweens && wasSeen && tween_ && (!isNew || tween_->alsoNewItems);
    entry.item->setVisible(true);
    place(entry.item, cell(row), glides);
}

void BaseCustomList::hide(int row) {
    Entry& entry = *rows_[row];
    if (!entry.item || &entry == borrowed_) return;
    if (layout_.destroyClippedItems) {
        drop(entry, true);
        // Without this, build() would take the row for finished and it would stay empty when
        // scrolled back into view.
        entry.stale = true;
    } else {
        entry.item->setVisible(false);
    }
}

// Tweens may be asked for only when tween_ is set, as show() makes sure. The second tween gets no
// cell, so that X and Y are left to the first.
void BaseCustomList::place(const Item& item, Cell cell, bool withTweens) {
    if (!layout_.centerV) cell.y += item->pivotY();
    tweener_->stop(*item);
    if (!withTweens) return item->moveTo(cell.x, cell.y);
    glide(item, *tween_, cell);
    if (secondTween_) glide(item, *secondTween_, {});
}

void BaseCustomList::glide(const Item& item, const ItemTween& tween, std::optional<Cell> to) {
    auto values = tween.values;
    if (to) {
        values.emplace_back(platform::X, to->x);
        values.emplace_back(platform::Y, to->y);
    }
    tweener_->to(item, tween.seconds, std::move(values), {.ease = tween.ease});
}

// Makes at most one item a call, to spread the work. Rows that have an item are passed over, after
// an update if they are stale. The new item stays invisible and without a cell until show().
bool BaseCustomList::buildAhead() {
    if (disposed() || layout_.renderAll || layout_.destroyClippedItems) return false;
    while (nextAhead_ < length()) {
        const int row = nextAhead_++;
        if (!build(row)) continue;
        rows_[row]->ahead = true;
        rows_[row]->item->setVisible(false);
        return true;
    }
    return false;
}

void BaseCustomList::sortItems() {
    if (!layout_.zSort) return;
    // Goes from the last row down, so that moving an item doesn't shift those already put above
    // it.
    for (int row = length() - 1; row >= 0; --row) {
        if (rows_[row]->item) content_->setIndex(*rows_[row]->item, row);
    }
}

// --- Where the cells are

double BaseCustomList::columnPitch() const {
    return (layout_.cellWidth > 0 ? layout_.cellWidth : itemWidth_) + layout_.gapX;
}

double BaseCustomList::rowPitch() const {
    return (layout_.cellHeight > 0 ? layout_.cellHeight : itemHeight_) + layout_.gapY;
}

// 0 means that the grid fills line by line; any other number fills column by column. With a height
// of 200, paddingY 10 and a pitch of 50, 220 / 50 gives 4 cells. At least 1, as 0 would switch the
// direction.
int BaseCustomList::cellsPerColumn() const {
    if (layout_.rows != ListLayout::AS_MANY_AS_FIT) return layout_.rows;
    return std::max(1, static_cast<int>((height_ + 2 * layout_.paddingY) / rowPitch()));
}

double BaseCustomList::totalWidth() const {
    const int cells = cellsPerColumn();
    // Rounds up to whole columns: 10 items with 4 cells per column take (10 + 3) / 4 = 3.
    return columnPitch() *
           (cells ? (length() + cells - 1) / cells : std::min(layout_.columns, length()));
}

double BaseCustomList::totalHeight() const {
    const int cells = cellsPerColumn();
    return rowPitch() *
           (cells ? std::min(cells, length()) : (length() + layout_.columns - 1) / layout_.columns);
}

BaseCustomList::Cell BaseCustomList::cell(int row) const {
    const int cells = cellsPerColumn();
    const int column = cells ? row / cells : row % layout_.columns;
    const int line = cells ? row % cells : row / layout_.columns;
    const double left = layout_.centerH ? (width_ - totalWidth()) / 2 : 0;
    const double top = layout_.centerV ? height_ / 2 : 0;
    return {left + layout_.offsetX + columnPitch() * (column + 0.5),
            top + layout_.offsetY + rowPitch() * line};
}

std::pair<int, int> BaseCustomList::seenRows() const {
    if (layout_.renderAll || !clip()) return {0, length()};
    const int cells = cellsPerColumn();
    const double pitch = cells ? columnPitch() : rowPitch();
    const double scroll = cells ? content_->x() : content_->y();
    // The distance from the first cell's near edge to that of the view. Half a pitch is added back
    // for x only, because cell() gives the middle there.
    const double begin = cells ? clip()->x - cell(0).x + pitch / 2 : clip()->y - cell(0).y;
    const double size = cells ? clip()->width : clip()->height;
    if (pitch <= 0) return {0, length()};
    const int perLine = cells ? cells : layout_.columns;
    // One line more on each side, for items that are larger than their cells.
    const double first = std::floor((begin - scroll) / pitch) - 1;
    // One column, height 200, pitch 50, scrolled to -120: the first line is floor(2.4) - 1 = 1 and
    // the end ceil(6.4) + 1 = 8, so rows 1 to 7 are shown.
    const double last = std::ceil((begin - scroll + size) / pitch) + 1;
    const auto rowAt = [&](double line) {
        return static_cast<int>(std::clamp(line * perLine, 0.0, double(length())));
    };
    return {rowAt(first), rowAt(last)};
}

platform::Point BaseCustomList::minScroll() const {
    if (rows_.empty()) return {};
    // Ten lines of 50 in a height of 200 can go back to -300; a list that fits stays at 0.
    return {std::min(0.0, width_ - totalWidth() - layout_.offsetX),
            std::min(0.0, height_ - totalHeight() - layout_.offsetY)};
}

// --- Items for others

BaseCustomList::Item BaseCustomList::getItemAt(int index) const {
    return index >= 0 && index < length() ? rows_[index]->item : nullptr;
}

int BaseCustomList::getItemIndex(const platform::DisplayObject& item) const {
    const auto found = std::ranges::find(rows_, &item, [](Entry* row) { return row->item.get(); });
    return found == rows_.end() ? -1 : static_cast<int>(found - rows_.begin());
}

void BaseCustomList::borrowItem(const platform::DisplayObject& item) {
    const int row = getItemIndex(item);
    if (row < 0) throw std::invalid_argument("item does not exist " + item.name());
    // There is room for one loan, so returnItem() must come before the next. Meanwhile show() and
    // hide() leave the item alone, and build() doesn't take its other parent for a loss.
    borrowed_ = rows_[row];
    // Where it goes, the list can't hear the mouse leave it.
    if (hovered_ == borrowed_->item) hovered_ = nullptr;
}

void BaseCustomList::returnItem() {
    // Cleared before the redraw, or show() would still skip the item. It is none if drop() has
    // taken the lent item meanwhile.
    const Entry* returned = std::exchange(borrowed_, nullptr);
    if (!returned) return;
    content_->addChild(returned->item);
    redrawList();
    sortItems();
}

// --- Touches

void BaseCustomList::onAdded() {
    onStage_.renew();
    display_->stage()->events().listen(platform::TOUCH, onStage_, this,
                                       &BaseCustomList::onStageTouch);
    native_->listen(platform::StageEvent::RIGHT_CLICK, onStage_, this,
                    &BaseCustomList::onRightClick);
}

void BaseCustomList::onRemoved() { onStage_.renew(); }

void BaseCustomList::onRightClick(const platform::Pointer& pointer) {
    tell(ScrollerEvent::RIGHT_CLICK, {hovered_, {pointer.x, pointer.y}});
}

BaseCustomList::Item BaseCustomList::itemOf(const platform::Touch& touch) const {
    auto* object = touch.target.get();
    while (object && object->parent() != content_.get()) object = object->parent();
    return object ? object->shared_from_this() : nullptr;
}

void BaseCustomList::onItemTouch(const platform::TouchEvent& event) {
    const auto* touch = event.on(*content_);
    const Item item = touch ? itemOf(*touch) : nullptr;
    const platform::Point place = touch ? touch->stage : platform::Point{};
    const bool hovers = touch && touch->phase == platform::TouchPhase::HOVER;
    // MOUSE_OUT for the old item comes before MOUSE_OVER for the next.
    if (hovered_ && (!touch || (hovers && hovered_ != item))) {
        tell(ScrollerEvent::MOUSE_OUT, {std::exchange(hovered_, nullptr), place});
        if (heldByMouse) endHold(place);
    }
    if (!touch) endHold(place);
    if (hovers) {
        if (hovered_ != item) {
            tell(ScrollerEvent::MOUSE_OVER, {hovered_ = item, place});
            if (heldByMouse) beginHold(item, place);
        }
        tell(ScrollerEvent::MOUSE_HOVER, {item, place});
    } else if (touch && touch->phase == platform::TouchPhase::BEGAN) {
        touched_ = item;
        touchPlace_ = place;
        touchTime_ = clock_->elapsed();
        if (!layout_.zSort) content_->setIndex(*item, content_->count() - 1);
        beginHold(item, place);
        tell(ScrollerEvent::TOUCH_BEGIN, {item, place});
    } else if (touch && touch->phase == platform::TouchPhase::ENDED) {
        endHold(place);
        // None if the finger travelled too far or forgetTouch() was called; TOUCH_END is told even
        // so. SELECT also needs the release to be on the same item within the time: begun at 1000,
        // an end at 1400 selects and one at 1600 doesn't.
        const Item pending = std::exchange(touched_, nullptr);
        tell(ScrollerEvent::TOUCH_END, {pending, place});
        if (pending && pending == item && clock_->elapsed() - touchTime_ <= LONGEST_SELECTION) {
            tell(ScrollerEvent::SELECT, {item, place});
        }
    }
}

void BaseCustomList::onStageTouch(const platform::TouchEvent& event) {
    for (const auto& touch : event.touches) {
        if (touch.phase == platform::TouchPhase::BEGAN) {
            if (means(*touch.target, touch.stage)) touchBegin(toList(touch.stage));
        } else if (touch.phase == platform::TouchPhase::MOVED) {
            // Both points are converted, so the leeways are list units at any scale. Once HELD has
            // been told, travelling doesn't end the hold.
            if (!held_ && distance(toList(touch.stage), toList(touchPlace_)) >= HOLD_LEEWAY) {
                hold_.renew();
            }
            if (touched_ && distance(toList(touch.stage), toList(touchPlace_)) >= LEEWAY) {
                touched_ = nullptr;
            }
            // Moves and ends are passed on for touches that began elsewhere too, so an override
            // has to remember whether touchBegin() came.
            touchMove(toList(touch.stage));
        } else if (touch.phase == platform::TouchPhase::ENDED) {
            touchEnd();
        }
    }
}

void BaseCustomList::beginHold(const Item& item, platform::Point place) {
    endHold(place);
    tweener_->after(HOLD_SECONDS, hold_, [this, item, place] {
        held_ = item;
        tell(ScrollerEvent::HELD, {item, place});
    });
}

void BaseCustomList::endHold(platform::Point place) {
    // Stops a hold that is still waiting. HOLD_OVER follows only if HELD was told, and held_ is
    // cleared first so that it is told once.
    hold_.renew();
    if (held_) tell(ScrollerEvent::HOLD_OVER, {std::exchange(held_, nullptr), place});
}

bool BaseCustomList::means(const platform::DisplayObject& touched, platform::Point stage) const {
    return contains(&touched) || (clip() && clip()->contains(toList(stage)) && isBeneath(touched));
}

bool BaseCustomList::takesTouchAt(platform::Point stage) const {
    if (!isOnStage() || !clip() || !clip()->contains(toList(stage))) return false;
    // Where nothing is hit, the stage itself counts as touched, and as an ancestor it lies beneath
    // the list.
    const auto* touched = display_->stage()->hitTest(display_->stage()->stageToLocal(stage));
    return means(touched ? *touched : *display_->stage(), stage);
}

// Whoever drags over the ground behind a list means the list; a button above it means itself.
bool BaseCustomList::isBeneath(const platform::DisplayObject& touched) const {
    // Climbs to the nearest ancestor that also holds the touched object, then compares the two
    // branches there: the lower index is drawn first and so lies beneath. An ancestor of the list
    // itself counts as beneath.
    const platform::DisplayObject* own = this;
    for (const auto* around = parent(); around; own = around, around = around->parent()) {
        if (around == &touched) return true;
        if (!around->contains(&touched)) continue;
        const platform::DisplayObject* other = &touched;
        while (other->parent() != around) other = other->parent();
        return around->indexOf(*other) < around->indexOf(*own);
    }
    return false;
}

void BaseCustomList::dispose() {
    if (disposed()) return;
    // Pooled items must lose this list's reference, and all its items leave content_, before the
    // base class disposes of the rest.
    for (auto& [key, entry] : entries_) drop(entry, true);
    rows_.clear();
    entries_.clear();
    onStage_.renew();
    Container::dispose();
}

}  // namespace quill
