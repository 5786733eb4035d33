/*
 * Builds lists of the assets a match can need and has them loaded ahead of use or, away from a
 * computer, has the rest released. Bus events and callers' requests enter through GamePreloader,
 * which reads the current match and map afresh into an AssetList; LoadFromAssetList then spreads
 * the list over the loaders by kind and joins their answers into one callback. Listing the hands
 * needs a current match, so the entry points that lead there check for one first. Loading and
 * release build the full list in the same way, so they agree on what is needed.
 */
#include "client/core/loading/GamePreloader.h"

#include <memory>

#include "base/Inject.h"
#include "base/MultiLoadCallback.h"
#include "client/core/cards/CardImageRepository.h"
#include "client/core/loading/AssetList.h"
#include "client/core/loading/CardAssetsStrategy.h"
#include "client/core/loading/MapObjectAssetsStrategy.h"
#include "client/core/looks/MapMusicSelection.h"
#include "client/core/match/StartingPicksEvent.h"
#include "client/framework/assets/BoneAssetLoader.h"
#include "client/framework/assets/ImageLoader.h"
#include "client/framework/assets/SoundLoader.h"
#include "client/framework/assets/TextureAtlasLoader.h"
#include "client/framework/config/Config.h"
#include "rules/state/cards/PlayerDeck.h"
#include "rules/state/map/Map.h"
#include "rules/state/match/MapsModel.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/TurnEvent.h"

namespace quill {

/// Loads what a list names, or releases all that it doesn't.
class LoadFromAssetList {
public:
    /// Calls back, perhaps at once, when all is there or can't be had.
    void execute(const AssetList& list, std::function<void()> done);
    /// Pictures of cards, and single ones, stay.
    void disposeOthers(const AssetList& list);

private:
    Inject<BoneAssetLoader> skeletons_;
    Inject<CardImageRepository> cards_;
    Inject<ImageLoader> images_;
    Inject<MatchContent> content_;
    Inject<SoundLoader> sounds_;
    Inject<TextureAtlasLoader> sheets_;
};

INJECTABLE(LoadFromAssetList)

namespace {

/// Rows of tables often leave a name empty.
std::vector<std::string> namesOf(const AssetList::Names& names) {
    // Works on a copy because the caller's list is const. Without this step a loader would be
    // asked for a file with no name.
    std::vector<std::string> real(names.begin(), names.end());
    std::erase(real, "");
    return real;
}

}  // namespace

void LoadFromAssetList::execute(const AssetList& list, std::function<void()> done) {
    constexpr const char* PART = "part";
    // Shared by the callbacks handed to the loaders, so that it outlives this method while answers
    // are still due.
    const auto join = std::make_shared<MultiLoadCallback>(std::move(done));
    const auto complete = [join] { join->completeItem(PART); };
    const std::pair<AssetQueue*, const AssetList::Names*> parts[] = {
        {sheets_.get(), &list.sheets},
        {skeletons_.get(), &list.skeletons},
        {sounds_.get(), &list.sounds},
        {images_.get(), &list.images}};
    const auto cards = namesOf(list.cards);
    // Every part is announced before a loader starts, because one that answers at once could
    // otherwise complete the join too early. A kind of asset is one part however many names it
    // has, and a card's picture is one part each: three card names, one of them empty, make 4 + 2
    // = 6.
    for (std::size_t i = 0; i < std::size(parts) + cards.size(); ++i) join->add(PART);
    // A kind with no names is handed over too, since its part was counted above and the join waits
    // for it.
    for (const auto& [loader, names] : parts) loader->preloadAll(namesOf(*names), complete);
    for (const std::string& card : cards) cards_->preload(card, content_->version(), complete);
}

// Takes what to keep, not what to drop: an asset still in use must be in the list, even if it was
// loaded long ago.
void LoadFromAssetList::disposeOthers(const AssetList& list) {
    sheets_->disposeOthers(namesOf(list.sheets));
    skeletons_->disposeOthers(namesOf(list.skeletons));
    sounds_->disposeOthers(namesOf(list.sounds));
}

INJECTABLE(GamePreloader)

namespace {

/// What every match may show and play.
const AssetList ALWAYS{
    .sheets = {"ui-hud", "ui-ingame-packed", "ui-everywhere", "ui-effectIcon", "ui-options",
               "ui-victoryPopup", "ui-rankedresults",
               // Pieces cast much by themselves, and nobody can tell what or when.
               "chain-lightning", "projectiles-01", "spells-buff", "spells-cold-3x3",
               "spells-essential", "spells-fire-1x1", "spells-fire-3x3", "spells-light",
               "spirit-link"},
    .skeletons = {"fx-thunderclap", "castle-rubble-blue", "castle-rubble-red"},
    .sounds = {"blank",        "Card_Reject", "building-death", "chain_lightning",
               "Card_Deal",    "dot_damage",  "building_place", "reverse_card_click",
               "card_hold",    "impact_heal", "Card_Replace",   "Sound_Sudden_Death",
               "click_dead",   "unit-death",  "gain_gold_end",  "Sound_Turn_Warning",
               "click_in",     "unit_move_1", "gain_gold_tick", "ui_player_turn",
               "click_out",    "unit_move_2", "ui_confirm_2",   "ui_player_turn_end",
               "defeat_v2",    "unit_move_3", "unit_move_6",    "victory_sting_new",
               "stealth",      "unit_move_4", "unit_move_7",    "timer",
               "unit_move_5",  "unit_move_8", "victory",        "unit_place",
               "window_appear"},
    .images = {"background/qm_matchend_victory_popup_flat.png",
               "background/qm_matchend_defeat_popup_flat.png"},
};

}  // namespace

void GamePreloader::postConstruct() {
    // These three share a handler that takes nothing from the event and lists both hands anew from
    // the match.
    listen(MatchEvent::NEW_MATCH_LOADED, &GamePreloader::preloadHands);
    listen(StartingPicksEvent::OWN_RECEIVED, &GamePreloader::preloadHands);
    listen(StartingPicksEvent::OPPONENT_RECEIVED, &GamePreloader::preloadHands);
    listen(TurnEvent::SUBMIT_CONFIRMED, &GamePreloader::disposeUnused);
}

void GamePreloader::execute(std::function<void()> done) {
    // Without a match listHands would dereference null. The caller still gets its answer, at once.
    if (!match_->current()) return done();
    loader_->execute(listAll(), std::move(done));
}

void GamePreloader::preload(std::string_view card, std::string_view owner,
                            std::function<void()> done) {
    loader_->execute(cards_->getForUser(card, owner), std::move(done));
}

void GamePreloader::preloadHands() {
    // Nobody waits for this reading ahead, hence the empty callback.
    if (match_->current()) loader_->execute(listHands(), {});
}

void GamePreloader::disposeUnused() {
    // A computer has room for everything.
    if (match_->current() && !config_->pc()) loader_->disposeOthers(listAll());
}

AssetList GamePreloader::listAll() const {
    // A copy to add to, as the shared list is constant. Release goes by this list too, so a name
    // in ALWAYS is both loaded and kept.
    AssetList list = ALWAYS;
    list.add(listBoard());
    list.add(listHands());
    return list;
}

AssetList GamePreloader::listBoard() const {
    AssetList list;
    for (const Piece& piece : match_->getCombatObjects()) list.add(pieces_->getFromInstance(piece));
    // The map, its background and its music may each be missing; the pieces are listed all the
    // same.
    if (const Map* map = maps_->current()) {
        if (const std::string ground = map->getBackgroundImage(); !ground.empty())
            list.images.insert(ground);
        if (const auto music = MapMusicSelection::getMusic(map->name))
            list.sounds.insert(music->name);
    }
    return list;
}

/// The cards in both hands, and those that are drawn next.
AssetList GamePreloader::listHands() const {
    AssetList list;
    // Dereferenced unchecked: whoever calls this, or listAll, must first make sure that there is a
    // current match.
    const Match& match = *match_->current();
    for (const std::string& player : {match.player1, match.player2}) {
        const auto add = [&](const std::string& card) {
            list.add(cards_->getForUser(card, player));
        };
        for (const HandCard& card : match_->getSpells(player)) add(card->name);
        const PlayerDeck* deck = match_->getDeck(player);
        // The front of an empty list must not be read, hence the second check. From a deck of
        // three cards only the first is added; the others follow as they move up.
        if (deck && !deck->getList().empty()) add(deck->getList().front());
    }
    return list;
}

}  // namespace quill
