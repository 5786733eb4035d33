#pragma once

#include <memory>

#include "client/ui/Panel.h"
#include "client/views/packs/PackShelf.h"

namespace platform {
struct Touch;
struct TouchEvent;
}  // namespace platform

namespace quill {

/// Lets a finger carry a pack from the shelf to the book.
class PackCarrier : public Panel {
public:
    /// The finger has let go of these packs beside the shelf.
    static constexpr platform::Event<PackShelf::Packs> DROPPED{"PackCarrier.DROPPED"};

    explicit PackCarrier(std::shared_ptr<PackShelf> shelf) : shelf_(std::move(shelf)) {}
    void postConstruct();

    /// The parcel that was dropped, for whoever opens it. Nobody else takes it back to the shelf.
    std::shared_ptr<PackTile> takeParcel() { return std::exchange(parcel_, nullptr); }

private:
    void onTouch(const platform::TouchEvent& event);
    void carry(const platform::Touch& touch);
    void drop();
    void bringBack();

    const std::shared_ptr<PackShelf> shelf_;
    PackShelf::Packs packs_;  // under the finger
    std::shared_ptr<PackTile> parcel_;
    platform::Point from_;
};

}  // namespace quill
