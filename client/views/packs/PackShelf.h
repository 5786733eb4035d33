#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "client/core/packs/UserPacksModel.h"
#include "client/ui/Panel.h"
#include "client/ui/list/List.h"

namespace quill {

class DrawPack;
class PackTile;

/// The player's packs below each other, a parcel a kind, with the free one on top.
class PackShelf : public Panel {
public:
    using Packs = std::shared_ptr<UserPackGroup>;

    explicit PackShelf(std::string version) : version_(std::move(version)) {}
    void postConstruct();

    void onSelect(std::function<void(const Packs&)> selected) {
        packs_.onSelect(std::move(selected));
    }
    void fill();
    void setEnabled(bool enabled);

    /// One more parcel of this kind, which hides the one on the shelf. It isn't added yet; its
    /// place is one of the stage.
    std::shared_ptr<PackTile> copyParcel(const Packs& group) const;
    /// The packs whose parcel this is a part of, or null.
    Packs find(const platform::DisplayObject& touched) const;
    const std::shared_ptr<Scroller>& list() const { return packs_.view(); }

private:
    void onPacksUpdated();

    Inject<DrawPack> tiles_;
    Inject<UserPacksModel> model_;

    const std::string version_;
    List<Packs> packs_;
};

}  // namespace quill
