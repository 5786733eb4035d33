/*
 * Draws a faction's tile in two sizes, which share draw() and differ in their Look alone. The
 * faction's name completes both the picture's name and the key of the text.
 */
#include "client/views/factions/DrawFactionTile.h"

#include "base/Injector.h"
#include "client/framework/localization/LocalizationRepository.h"

namespace quill {

INJECTABLE(FactionTile)
INJECTABLE(DrawFactionTile)

namespace {

// A tile 200 wide leaves 18 on each side, so its name may take 164.
constexpr double EDGE = 0.09;  // of the width, which the name leaves free on each side

}  // namespace

// Filled by position in the two calls below, so the order of the fields matters.
struct DrawFactionTile::Look {
    const char* picture;
    double size;     // of the name
    double nameTop;  // of its strip
};

std::shared_ptr<FactionTile> DrawFactionTile::createLarge(const std::string& faction) const {
    return draw(faction, {"largeFactionTile_", 31, 30});
}

std::shared_ptr<FactionTile> DrawFactionTile::create(const std::string& faction) const {
    return draw(faction, {"medFactionTile_", 20, 20});
}

std::shared_ptr<FactionTile> DrawFactionTile::draw(const std::string& faction,
                                                   const Look& look) const {
    const auto tile = injector_->instantiate<FactionTile>();
    tile->id = faction;
    // The width comes from the picture itself, so that the name's middle and limit fit either
    // size.
    const double width = tile->addImage(look.picture + faction)->width();
    tile->addLabel(texts_->getText("team." + faction), width / 2, look.nameTop,
                   {.size = look.size, .color = Letters::BROWN, .widest = width * (1 - 2 * EDGE)});
    setDockPivot(*tile, Dock::CENTER);
    return tile;
}

}  // namespace quill
