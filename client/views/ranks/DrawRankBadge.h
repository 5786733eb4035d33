#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "client/ui/Group.h"

namespace quill {

class RanksModel;
class ServerConfigData;
class TextureAtlasLoader;
class UIMap;

/// The mark of a player's place on the ladder. Its middle is its place.
class RankBadge : public Group {
public:
    /// False when it is the star with points. Nobody asks at present.
    bool isBadge = true;
};

/// Draws the marks of the ladder.
class DrawRankBadge {
public:
    /// What a list shows for a player: the small badge, or stars when the server wants it.
    std::shared_ptr<RankBadge> create(std::int32_t rank, std::int32_t score,
                                      const std::string& version, bool isSmall = false);
    /// A large one fills in as soon as its pictures are loaded.
    std::shared_ptr<RankBadge> createBadge(std::int32_t rank, const std::string& version,
                                           bool isSmall = false);
    /// For a deck that has yet to earn its rank; without a count when that is -1.
    std::shared_ptr<RankBadge> createPlacementBadge(std::int32_t count, std::int32_t max);
    std::shared_ptr<RankBadge> createStars(std::int32_t score);

private:
    struct Look {
        std::string picture;
        double size;  // of the letters
        double left;  // of the middle
        double top;
    };

    Look lookOf(std::int32_t rank, const std::string& version, bool isSmall);
    std::shared_ptr<RankBadge> make();
    static void fill(RankBadge& badge, const Look& look, const std::string& text);

    Inject<Injector> injector_;
    Inject<RanksModel> ranks_;
    Inject<ServerConfigData> serverConfig_;
    Inject<TextureAtlasLoader> sheets_;
    Inject<UIMap> pictures_;
};

}  // namespace quill
