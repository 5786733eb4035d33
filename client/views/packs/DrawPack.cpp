/*
 * Builds the tiles that stand for packs of cards, from a group that the player owns or from a bare
 * pack name. DrawPack looks up picture, texts and number and hands them to a PackTile, which
 * merely lays them out. A tile made from a group goes through the same steps as one made from a
 * name and then gets a line below the seal: a countdown, a price or an invitation to open it. The
 * countdown renews itself each second for as long as the tile lives. The list of pictures draws on
 * the same sources as the choice for a single pack, so both must change together.
 */
#include "client/views/packs/DrawPack.h"

#include <algorithm>
#include <cctype>

#include "base/Util.h"
#include "client/core/content/LocalizedCMSText.h"
#include "client/core/currencies/UserStoreTrackingModel.h"
#include "client/core/packs/PacksModel.h"
#include "client/framework/localization/LocalizationRepository.h"
#include "client/framework/localization/TimerDisplay.h"
#include "client/ui/Amount.h"
#include "client/ui/Drawer.h"

namespace quill {

INJECTABLE(PackTile)
INJECTABLE(DrawPack)

namespace {

constexpr double TITLE_Y = 49;
constexpr double SUBTITLE_Y = 80;
constexpr double LINE_Y = 376;
// Comes to 272 of the tile's 340, before scaling.
constexpr double TITLE_WIDTH = 0.8 * PackTile::WIDTH;
constexpr double LINE_WIDTH = 280;
constexpr platform::Point FLAG{0, 62};

constexpr std::string_view DEFAULT_PICTURE = "store/core_pack_1";
/// The pictures of packs that the content doesn't know. "#" is a number.
struct PackPicture {
    std::string_view pack;
    std::string_view picture;
};
// Searched for an exact match with the name after its digits have been replaced, so an entry must
// have "#" wherever a name has a number. "epic_pack" and "epic_pack_#" are therefore separate
// rows.
constexpr PackPicture PICTURES[] = {
    {"black_market_pack", "store/booster_black"},
    {"black_market_locked", "store/booster_black"},
    {"black_market_unlocked", "store/booster_black"},
    {"black_market_small", "store/booster_black"},
    {"black_market_small_lvl#", "store/booster_black"},
    {"discount_pack", "store/booster_black"},
    {"event_pack", "store/booster_diamond"},
    {"epic_pack", "store/booster_diamond"},
    {"epic_pack_#", "store/booster_diamond"},
    {"epic_pack_mi", "store/booster_diamond"},
    {"legendary_pack", "store/booster_gold"},
    {"mini_pack", "store/qm_store_pack_mini_booster"},
    {"mini_pack_nux", "store/qm_store_pack_mini_booster"},
    {"mini_pack_free", "store/qm_store_pack_mini_booster"},
    {"mini_pack_lvl#", "store/qm_store_pack_mini_booster"},
    {"daily_quest_pack", "store/qm_store_pack_mini_booster"},
    {"booster_pack", "store/qm_store_booster_toc"},
    {"booster_pack_#", "store/qm_store_booster_toc"},
    {"booster_pack_#_v#", "store/qm_store_booster_toc"},
    {"booster_pack_lvl#", "store/qm_store_booster_toc"},
    {"toc_pack_new", "store/qm_store_booster_toc"},
    {"standard_pack", "store/qm_store_booster_toc"},
    {"video_pack", "store/qm_store_booster_wa"},
    {"warlock_academy_pack", "store/qm_store_booster_wa"},
    {"age_of_dragons_pack", "store/qm_store_pack_aod_pooster"},
    {"age_of_dragons_pack_v#", "store/qm_store_pack_aod_pooster"},
    {"booster_pack_fancy_#", "store/qm_store_pack_aod_pooster"},
    {"monster_island_pack", "store/qm_store_booster_wotg"},
    {"monster_island_pack_v#", "store/qm_store_booster_wotg"},
    {"taw_pack", "store/qm_store_booster_taw"},
};
// Compared with the full pack name, digits included, unlike the table above.
constexpr std::string_view WITH_SUBTITLE[] = {"tournament_pack_basic", "tournament_pack_legendary"};

// Turns each run of digits into a single "#", however long it is: "booster_pack_12_v3" becomes
// "booster_pack_#_v#". A name without digits comes back unchanged.
std::string withoutNumbers(std::string_view name) {
    std::string stem;
    for (const char letter : name) {
        // The cast is needed because isdigit is undefined for negative values, which a plain char
        // may hold.
        if (!std::isdigit(static_cast<unsigned char>(letter))) {
            stem += letter;
        } else if (!stem.ends_with('#')) {
            stem += '#';
        }
    }
    return stem;
}

}  // namespace

void PackTile::postConstruct() {
    Button::postConstruct();
    // The scale sits on this inner group, so everything within it is placed in full-size
    // coordinates, whatever size the tile is drawn at.
    content_ = addGroup();
    content_->setScale(scale_);
    title_ = content_->addLabel("", WIDTH / 2, TITLE_Y, {.size = 28, .widest = TITLE_WIDTH});
    subtitle_ = content_->addLabel("", WIDTH / 2, SUBTITLE_Y, {.widest = TITLE_WIDTH});
    flag_ = content_->addGroup(FLAG.x, FLAG.y);
    const auto ribbon = flag_->addImage("storeQuantFlag");
    quantity_ = flag_->addLabel("", 0.45 * ribbon->width(), ribbon->height() / 2, {.size = 34});
    // Stays hidden until setQuantity gets a number above one.
    flag_->setVisible(false);
    line_ = content_->addGroup(WIDTH / 2, LINE_Y);
    // It is written anew each second, which would end a touch on it.
    line_->setTouchable(false);
}

void PackTile::setPicture(const std::shared_ptr<platform::Image>& picture) {
    // A missing picture leaves the tile with its texts alone.
    if (!picture) return;
    // The texts, flag and line were added earlier, so the picture has to go in at the bottom or it
    // would cover them.
    content_->addChildAt(picture, 0);
    alignContainer();
}

void PackTile::setTitle(const std::string& title, const std::string& subtitle) {
    title_->setText(title);
    subtitle_->setText(subtitle);
}

void PackTile::setQuantity(std::int32_t quantity) {
    // With 0 or 1 the flag is hidden; the text is still written, but nobody sees it.
    flag_->setVisible(quantity > 1);
    quantity_->setText("x" + std::to_string(quantity));
}

void PackTile::setLine(const std::string& text, std::string_view coin) {
    constexpr double SIZE = 34;
    // The old content must go first, since the countdown calls this again and again and the texts
    // would pile up.
    line_->removeChildren(true);
    if (coin.empty()) {
        line_->addLabel(text, 0, 0, {.size = SIZE, .widest = LINE_WIDTH});
        return;
    }
    line_
        ->addPart<Amount>(0, 0,
                          {.coin = std::string(coin),
                           .size = SIZE,
                           .widest = LINE_WIDTH,
                           .coinHeight = 46,
                           .gap = 10})
        ->setText(text);
}

// Asks three sources in turn: the graphic from the content, the table by the name without numbers,
// and the default. If the content has nothing for "epic_pack_7", the table is asked for
// "epic_pack_#" and the result is "store/booster_diamond.png".
std::string DrawPack::pictureOf(const std::string& packName, const std::string& version) const {
    const Pack* kind = kinds_->getPack(packName, version);
    // A pack can be known and still have no graphic; it then goes on to the table like an unknown
    // one.
    if (kind && !kind->graphic.empty()) return kind->graphic + ".png";
    const std::string stem = withoutNumbers(packName);
    const auto* row = std::ranges::find(PICTURES, std::string_view(stem), &PackPicture::pack);
    return std::string(row == std::end(PICTURES) ? DEFAULT_PICTURE : row->picture) + ".png";
}

std::vector<std::string> DrawPack::pictures(const std::string& version) const {
    std::vector<std::string> paths = {std::string(DEFAULT_PICTURE) + ".png"};
    for (const auto& row : PICTURES) paths.push_back(std::string(row.picture) + ".png");
    for (const Pack* kind : kinds_->all(version)) {
        if (!kind->graphic.empty()) paths.push_back(kind->graphic + ".png");
    }
    // Many rows share a picture, and unique drops only neighbours that are equal, so the paths
    // have to be sorted before it.
    std::ranges::sort(paths);
    const auto repeats = std::ranges::unique(paths);
    paths.erase(repeats.begin(), repeats.end());
    return paths;
}

std::shared_ptr<PackTile> DrawPack::buildFromObject(const std::shared_ptr<UserPackGroup>& group,
                                                    const std::string& version,
                                                    double scale) const {
    const auto quantity = static_cast<std::int32_t>(group->packs.size());
    const auto tile = buildFromName(group->name, quantity, group->isTimedFreePack, version, scale);
    tile->group = group;
    // The order decides: a timed free pack gets the countdown even if it is locked, and the
    // invitation comes last. A group that fits none of these keeps an empty line.
    if (group->isTimedFreePack) {
        tile->setSubtleDisable(true);
        countDown(*tile);
    } else if (group->getTopPack() && group->isAllLocked()) {
        // The condition has already made sure that there is a top pack. Its price is shown for the
        // whole group.
        const UserPack& pack = *group->getTopPack();
        showLocked(*tile, pack.openPrice, pack.openPriceCurrency);
    } else if (packs_->hasNuxPack()) {
        // The player has never opened one, and nothing else on the screen does anything.
        tile->setLine(words_->getText("freePack.openNow"));
    }
    return tile;
}

std::shared_ptr<PackTile> DrawPack::buildFromName(const std::string& packName,
                                                  std::int32_t quantity, bool isTimedFree,
                                                  const std::string& version, double scale) const {
    const auto tile = drawer_->injector().instantiate<PackTile>(scale);
    const auto picture = drawer_->picture(pictureOf(packName, version));
    // The second fallback: pictureOf always gives a path, but the drawer may have no picture for
    // it. If the default is missing as well, setPicture ignores the null.
    tile->setPicture(picture ? picture : drawer_->picture(std::string(DEFAULT_PICTURE) + ".png"));
    update(packName, quantity, isTimedFree, *tile, version);
    return tile;
}

// Renews title, subtitle and number, but leaves picture, line and group alone, so it also suits a
// tile that is already on screen.
void DrawPack::update(const std::string& packName, std::int32_t quantity, bool isTimedFree,
                      PackTile& tile, const std::string& version) const {
    const auto text = [&](const char* key) { return texts_->getAndParse(key + packName, version); };
    tile.setTitle(text("pack.name."), std::ranges::count(WITH_SUBTITLE, packName)
                                          ? text("pack.subtitle.")
                                          : std::string());
    // For a timed free pack the given quantity is ignored, and the number comes from the tracking
    // model.
    tile.setQuantity(isTimedFree ? tracking_->freePackQuantity() : quantity);
}

void DrawPack::showLocked(PackTile& tile, std::int32_t price, std::string_view currency) const {
    // Any currency other than "bp" gets the other icon.
    tile.setLine(words_->getText("lockedPack.subtext") + " " + NumberUtil::commas(price),
                 currency == "bp" ? "silverIconPackLocked" : "cpIconPackLocked");
}

void DrawPack::countDown(PackTile& tile) const {
    const double left = tracking_->freePackTimeRemaining();
    // Opening needs both an expired wait and no opening under way. As this is asked again each
    // second, the tile follows a change of either within about a second.
    tile.setEnabled(left <= 0 && !packs_->inProgress);
    tile.setLine(left > 0 ? times_->getTimerDisplay(left) : words_->getText("freePack.openNow"));
    // The next round is tied to the tile's life, because the callback holds the tile by reference.
    // It goes on after the time has run out, so a new waiting period shows up by itself.
    tweener_->after(1, tile.life(), [this, &tile] { countDown(tile); });
}

}  // namespace quill
