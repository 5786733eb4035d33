#include "client/views/decks/DrawDeck.h"

#include "base/Injector.h"
#include "client/core/content/LocalizedCMSText.h"
#include "client/core/decks/UserDeck.h"
#include "client/core/factions/UserFactionsModel.h"
#include "client/core/matchmaking/NewMatchDeckList.h"
#include "client/core/servers/ServerConfigData.h"
#include "client/core/unlocks/UnlocksStrategy.h"
#include "client/views/decks/DeckDisplay.h"
#include "client/views/ranks/DrawRankBadge.h"

namespace quill {

INJECTABLE(DrawDeck)

std::shared_ptr<DeckDisplay> DrawDeck::build(const UserDeck& deck, const std::string& look,
                                             const GameMode* mode, bool canSelect,
                                             const std::string& version) {
    const auto tile = injector_->instantiate<DeckDisplay>(look);
    if (deck.isSpacer) {
        tile->showHeading(deck.label);
        return tile;
    }
    update(*tile, deck, mode, canSelect, version);
    return tile;
}

void DrawDeck::update(DeckDisplay& tile, const UserDeck& deck, const GameMode* mode, bool canSelect,
                      const std::string& version) {
    if (deck.isSpacer) return;
    tile.deckId = deck.id;
    tile.setLabel(deck.label);
    tile.showCastle(deck.castleName);
    tile.setSelected(canSelect && deck.ui_selected);
    // Where the first tap is the choice, each deck can be looked into before.
    const bool showsCards = !canSelect || deck.ui_selected;
    tile.offer(showsCards ? texts_->getAndParse("decks.look", version) : "");
    tile.setUsable(list_->isUsable(deck, mode));
    updateSigns(tile, deck);
    updateBadge(tile, deck, version);
}

ListItems<UserDeck> DrawDeck::items(const std::string& look, const GameMode* mode, bool canSelect,
                                    const std::string& version) {
    return {
        .key = [](const UserDeck& deck) { return deck.id; },
        .draw =
            [=, this](const UserDeck& deck) { return build(deck, look, mode, canSelect, version); },
        .update =
            [=, this](platform::DisplayObject& tile, const UserDeck& deck) {
                update(static_cast<DeckDisplay&>(tile), deck, mode, canSelect, version);
            }};
}

void DrawDeck::updateSigns(DeckDisplay& tile, const UserDeck& deck) {
    tile.clearSigns();
    for (const std::string& team : deck.getTeams()) tile.addFaction(team);
    if (!deck.isStandardMode && !deck.defaultDeck) tile.addSign("legacyDeckIcon");
}

void DrawDeck::updateBadge(DeckDisplay& tile, const UserDeck& deck, const std::string& version) {
    if (!serverConfig_->isDeckRanks || deck.defaultDeck) return;
    if (!unlocks_->isRankedModeUnlocked()) {
        tile.updateBadge("", {});
    } else if (!deck.isPlacementsComplete) {
        tile.updateBadge("placement " + std::to_string(deck.placementMatchCount), [&] {
            return badges_->createPlacementBadge(deck.placementMatchCount, deck.placementRequired);
        });
    } else if (deck.rank != 0) {
        tile.updateBadge(std::to_string(deck.rank),
                         [&] { return badges_->createBadge(deck.rank, version, true); });
    }
}

std::shared_ptr<DeckDisplay> DrawDeck::buildPracticeOpponent(const std::string& faction,
                                                             const std::string& look,
                                                             bool isSelected,
                                                             const std::string& version) {
    const auto tile = injector_->instantiate<DeckDisplay>(look);
    tile->deckId = faction;
    tile->setLabel(texts_->getAndParse("team." + faction, version));
    tile->setSelected(isSelected);
    tile->addFaction(faction);
    tile->showFigure("opponent_" + faction);
    if (!factions_->isUnlocked(faction)) {
        tile->addText("!", 258, 27, {.size = 36});
    }
    return tile;
}

}  // namespace quill
