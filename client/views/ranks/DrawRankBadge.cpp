/*
 * Makes the marks of the ladder: badges with a rank's number, the mark for a deck still being
 * placed, and the star with points. create picks stars or badge by the server's settings. For a
 * badge, lookOf chooses the picture and the place of the number, and fill draws both once the
 * sheet is loaded; the other two kinds are drawn at once. Each kind sets its pivot last, when its
 * parts are in place.
 */
#include "client/views/ranks/DrawRankBadge.h"

#include <algorithm>

#include "base/Injector.h"
#include "base/Util.h"
#include "client/core/looks/UIMap.h"
#include "client/core/ranks/RanksModel.h"
#include "client/core/servers/ServerConfigData.h"
#include "client/framework/assets/TextureAtlasLoader.h"

namespace quill {

INJECTABLE(RankBadge)
INJECTABLE(DrawRankBadge)

namespace {

constexpr std::int32_t TIERS = 4;  // bronze, silver, gold, diamond
/// Where the number stands on the badges of a tier.
struct NumberPlace {
    double size;
    double left;
    double top;
};
// Both tables are indexed by tier minus one, so they need an entry for each of the TIERS.
constexpr NumberPlace LARGE[TIERS] = {{47, 3, 65}, {47, 3, 82}, {47, 3, 91}, {47, 3, 95}};
constexpr NumberPlace SMALL[TIERS] = {{28, 2, 7}, {26, 2, 15}, {23, 2, 18}, {23, 1, 19}};

}  // namespace

std::shared_ptr<RankBadge> DrawRankBadge::make() { return injector_->instantiate<RankBadge>(); }

std::shared_ptr<RankBadge> DrawRankBadge::create(std::int32_t rank, std::int32_t score,
                                                 const std::string& version, bool isSmall) {
    // Deck ranks overrule the stars: with both settings on, the badge is shown.
    const bool isStars = serverConfig_->showPlayerStars && !serverConfig_->isDeckRanks;
    return isStars ? createStars(score) : createBadge(rank, version, isSmall);
}

DrawRankBadge::Look DrawRankBadge::lookOf(std::int32_t rank, const std::string& version,
                                          bool isSmall) {
    const std::string family = isSmall ? "rankBadgeSmall" : "rankBadge";
    const Rank* row = ranks_->getRank(rank, version);
    const std::int32_t tier = row ? row->badge_level : 1;
    // Small pictures go by tier, large ones by rank: rank 12 of tier 2 gives "rankBadgeSmall2" or
    // "rankBadge12".
    const std::string own = family + std::to_string(isSmall ? tier : rank);
    const bool hasOwn = row && pictures_->getImage(own);
    // A rank without a row or a picture gets the first picture, and the number must then take the
    // first place too, whatever the tier. The clamp keeps the index inside the tables: a tier of 6
    // uses the fourth entry.
    const std::int32_t place = hasOwn ? std::clamp(tier, 1, TIERS) : 1;
    const NumberPlace& number = (isSmall ? SMALL : LARGE)[place - 1];
    // The first picture of both families has to be in UIMap, as createBadge uses the result of
    // getImage directly.
    return {hasOwn ? own : family + "1", number.size, number.left, number.top};
}

std::shared_ptr<RankBadge> DrawRankBadge::createBadge(std::int32_t rank, const std::string& version,
                                                      bool isSmall) {
    const auto badge = make();
    const Look look = lookOf(rank, version, isSmall);
    // The callback holds a plain pointer under the guard of the badge's own life, so waiting for
    // the sheet does not keep a dropped badge alive. The badge returned here may still be empty.
    sheets_->preload(pictures_->getImage(look.picture)->sheet,
                     badge->life().guard([badge = badge.get(), look, rank] {
                         fill(*badge, look, RankDisplayStrategy::getText(rank));
                     }));
    return badge;
}

void DrawRankBadge::fill(RankBadge& badge, const Look& look, const std::string& text) {
    const double width = badge.addImage(look.picture)->width();
    badge.addText(text, -look.left, look.top, {.size = look.size, .width = width});
    setDockPivot(badge, Dock::CENTER);
}

std::shared_ptr<RankBadge> DrawRankBadge::createPlacementBadge(std::int32_t count,
                                                               std::int32_t max) {
    constexpr double WITHOUT_COUNT = 5;  // further down
    const auto badge = make();
    const double width = badge->addImage("rankBadgeSmall1")->width();
    const bool hasCount = count != -1;
    // The question mark stands at 5 to leave room for a count such as "3/10" at 32; alone it moves
    // down to 10.
    badge->addText("?", -2, hasCount ? 5 : 5 + WITHOUT_COUNT, {.size = 27, .width = width});
    if (hasCount) {
        badge->addText(std::to_string(count) + "/" + std::to_string(max), 0, 32,
                       {.size = 18, .width = width});
    }
    setDockPivot(*badge, Dock::CENTER);
    return badge;
}

std::shared_ptr<RankBadge> DrawRankBadge::createStars(std::int32_t score) {
    const auto badge = make();
    badge->isBadge = false;
    const auto star = badge->addImage("starRankDispay");
    badge->addLabel(NumberUtil::commas(score), star->width() / 2, star->height() / 2 + 3,
                    {.size = 22});
    setDockPivot(*badge, Dock::CENTER);
    return badge;
}

}  // namespace quill
