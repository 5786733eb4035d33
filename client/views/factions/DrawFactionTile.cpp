#include "client/views/factions/DrawFactionTile.h"

#include "base/Injector.h"
#include "client/framework/localization/LocalizationRepository.h"

namespace quill {

INJECTABLE(FactionTile)
INJECTABLE(DrawFactionTile)

namespace {

constexpr struct {
    std::string_view faction;
    std::uint32_t color;
} COLORS[] = {
    {"crusaders", 0x993300}, {"pirates", 0x333300}, {"warlocks", 0x660000},
    {"ninjas", 0x4A3A4F},    {"vikings", 0x0033CC},
};

std::uint32_t colorOf(std::string_view faction) {
    for (const auto& row : COLORS) {
        if (row.faction == faction) return row.color;
    }
    return Letters::BROWN;
}

constexpr double EDGE = 0.09;  // of the width, which the name leaves free on each side

}  // namespace

struct DrawFactionTile::Look {
    const char* picture;
    double size;     // of the name
    double nameTop;  // of its strip
};

std::shared_ptr<FactionTile> DrawFactionTile::createLarge(const std::string& faction) const {
    return draw(faction, {"largeFactionTile_", 36, 30});
}

std::shared_ptr<FactionTile> DrawFactionTile::create(const std::string& faction) const {
    return draw(faction, {"medFactionTile_", 22, 20});
}

std::shared_ptr<FactionTile> DrawFactionTile::draw(const std::string& faction,
                                                   const Look& look) const {
    const auto tile = injector_->instantiate<FactionTile>();
    tile->id = faction;
    const double width = tile->addImage(look.picture + faction)->width();
    const auto name = tile->addText(texts_->getText("team." + faction), 0, 0,
                                    {.size = look.size, .color = colorOf(faction)});
    sizeTextToFit(*name, width * (1 - 2 * EDGE));
    Group::centre(name)->moveTo(width / 2, look.nameTop);
    setDockPivot(*tile, Dock::CENTER);
    return tile;
}

}  // namespace quill
