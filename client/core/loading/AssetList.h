#pragma once

#include <set>
#include <string>

namespace quill {

/// The files that something needs: a piece, a card, a whole match.
struct AssetList {
    using Names = std::set<std::string>;

    void add(const AssetList& other);

    Names sheets;
    Names skeletons;
    Names sounds;
    Names images;
    Names cards;  // whose pictures are shown
};

}  // namespace quill
