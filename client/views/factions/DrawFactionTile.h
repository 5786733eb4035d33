#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "client/ui/button/Button.h"

namespace quill {

class LocalizationRepository;

/// A faction that the player can choose.
class FactionTile : public Button {
public:
    std::string id;  // the faction's name
};

/// Draws factions as tiles; the sheet "ui-factionTiles" must be loaded. Their middle is their
/// place.
class DrawFactionTile {
public:
    std::shared_ptr<FactionTile> createLarge(const std::string& faction) const;
    std::shared_ptr<FactionTile> create(const std::string& faction) const;

private:
    struct Look;
    std::shared_ptr<FactionTile> draw(const std::string& faction, const Look& look) const;

    Inject<Injector> injector_;
    Inject<LocalizationRepository> texts_;
};

}  // namespace quill
