/*
 * Shows the player's pack groups as a scrolling list of tiles. The rows come from the packs model
 * through fill(), which runs once at construction and again on update events; the list draws or
 * updates a tile for a row and tells rows apart by their key. The other methods work on the rows
 * that fill() last put in.
 */
#include "client/views/packs/PackShelf.h"

#include <algorithm>

#include "client/core/currencies/UserStoreTrackingModel.h"
#include "client/views/packs/DrawPack.h"

namespace quill {

INJECTABLE(PackShelf)

namespace {

using platform::Point;

constexpr Point LIST{18, 64};
constexpr double WIDTH = 238;
constexpr Point ARROW_UP{124, -4};
constexpr Point ARROW_DOWN{192, -12};

std::int32_t countOf(const UserPackGroup& group) {
    return static_cast<std::int32_t>(group.packs.size());
}

}  // namespace

void PackShelf::postConstruct() {
    packs_ = addList<Packs>(
        LIST.x, LIST.y, WIDTH, 0, {.gapY = 4, .scrollY = true},
        // The player may own some of the same kind as the free one.
        {.key =
             [](const Packs& group) {
                 return (group->isTimedFreePack ? "free " : "") + group->name;
             },
         .draw = [this](const Packs& group) { return tiles_->buildFromObject(group, version_); },
         .update =
             [this](platform::DisplayObject& item, const Packs& group) {
                 tiles_->update(group->name, countOf(*group), group->isTimedFreePack,
                                dynamic_cast<PackTile&>(item), version_);
             }});
    packs_->mouseWheelSpeed = 250;
    packs_->setTween(ItemTween{.seconds = 0.35, .values = {}, .alsoNewItems = false});
    addArrows(packs_.view(), {.back = ARROW_UP, .on = ARROW_DOWN, .large = true});
    listen(StoreTrackingEvent::UPDATED, &PackShelf::fill);
    listen(PacksEvent::UPDATED, &PackShelf::onPacksUpdated);
    fill();
}

// The list is a copy, so putting the free group in front leaves the model's own list alone. That
// group is added only if the model wants it shown and really has one.
void PackShelf::fill() {
    auto groups = model_->getAsList();
    const auto free = model_->willShowFreeTimedPack() ? model_->getTimedFreePack() : nullptr;
    if (free) groups.insert(groups.begin(), free);
    packs_.setRows(std::move(groups));
}

// While the model is in progress the rows stay as they are, until a later event or a direct call
// of fill().
void PackShelf::onPacksUpdated() {
    if (!model_->inProgress) fill();
}

void PackShelf::setEnabled(bool enabled) {
    for (int i = 0; i < packs_->length(); ++i) {
        // With false the free tile is disabled like the others; with true it is passed over, so
        // this call alone doesn't enable it.
        const auto tile = std::dynamic_pointer_cast<PackTile>(packs_->getItemAt(i));
        // The free one knows itself when it can be opened.
        if (tile && !(enabled && tile->group->isTimedFreePack)) tile->setEnabled(enabled);
    }
    packs_->stopScroll();
    packs_->setTouchable(enabled);
}

PackShelf::Packs PackShelf::find(const platform::DisplayObject& touched) const {
    // Climbs from the touched part through its parents until one belongs to a row. A touch outside
    // the rows runs out of parents and gives null.
    for (const auto* part = &touched; part; part = part->parent()) {
        if (const Packs* packs = packs_.rowOf(*part)) return *packs;
    }
    return nullptr;
}

std::shared_ptr<PackTile> PackShelf::copyParcel(const Packs& group) const {
    const auto parcel = tiles_->buildFromName(group->name, 0, group->isTimedFreePack, version_);
    parcel->setTouchable(false);
    // Groups are compared as pointers, so an equal group in another object isn't found.
    const auto row = std::ranges::find(packs_.rows(), group) - packs_.rows().begin();
    const auto tile = packs_->getItemAt(static_cast<int>(row));
    const auto bounds = parcel->contentBounds();
    const Point middle{bounds.x + bounds.width / 2, bounds.y + bounds.height / 2};
    // The copy's own middle is looked up within the tile, as both are built by the same drawer.
    // Without a tile the copy goes to the corner of the list.
    const auto place = tile ? tile->localToStage(middle) : localToStage(LIST);
    parcel->setPivot(middle.x, middle.y);
    parcel->moveTo(place.x, place.y);
    return parcel;
}

}  // namespace quill
