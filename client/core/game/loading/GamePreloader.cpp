/*
 * Loads the pictures, sheets, skeletons and cards that a match needs, and calls back once when all
 * have reported. Each group is entered in gate_ before its loader starts and ticked off by the
 * loader's callback. Without a match there is nothing to load and the callback runs at once.
 */
#include "core/game/loading/GamePreloader.h"

#include "core/game/gameplay/player/CurrentPlayer.h"
#include "core/game/gameplay/show/CardFeedback.h"
#include "core/game/match/MatchModel.h"
#include "framework/assets/BoneAssetLoader.h"
#include "framework/assets/ImageLoader.h"
#include "framework/assets/TextureAtlasLoader.h"

namespace client {

INJECTABLE(GamePreloader)

namespace {

// Loaded for every match, whatever is in it; the cards are added from the match itself.
const std::vector<std::string> SHEETS = {
    "ui-hud",          "ui-ingame-packed", "ui-everywhere",    "ui-effectIcon", "ui-victoryPopup",
    "chain-lightning", "spells-fire-3x3",  "ui-rankedresults", "spirit-link",   "spells-essential"};
const std::vector<std::string> SKELETONS = {"fx-thunderclap", "castle-rubble-blue",
                                            "castle-rubble-red"};
const std::vector<std::string> PICTURES = {"background/qm_matchend_victory_popup_flat.png",
                                           "background/qm_matchend_defeat_popup_flat.png"};

}  // namespace

void GamePreloader::execute(std::function<void()> done) {
    if (!match_->current()) return done();
    // Empties the gate of an earlier run before the new callback and items go in.
    gate_.reset();
    gate_.callback = std::move(done);
    // Enters the item before the loader starts, since a loader that has everything at hand may
    // call back immediately. The inner callback keeps just the pointer to kind, which is fine for
    // the string literals passed below.
    const auto load = [this](AssetQueue& loader, const char* kind,
                             const std::vector<std::string>& names) {
        gate_.add(kind);
        loader.preloadAll(names, [this, kind] { gate_.completeItem(kind); });
    };
    // Holds the gate open while it is being filled. Otherwise, if the sheets were done at once,
    // the gate would be complete before the skeletons had been entered.
    gate_.add("all");
    load(*sheets_, "sheets", SHEETS);
    load(*bones_, "skeletons", SKELETONS);
    load(*images_, "pictures", PICTURES);
    loadCards();
    gate_.completeItem("all");
}

void GamePreloader::loadCards() {
    const std::string player = player_->id();
    for (const HandCard& card : match_->getSpells(player)) {
        // All cards share one key, entered and completed once per card: a hand of 5 makes 5
        // entries, even when two cards have the same name.
        gate_.add("card");
        cards_->preload(card->name, player, [this] { gate_.completeItem("card"); });
    }
}

}  // namespace client
