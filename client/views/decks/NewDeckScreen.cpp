/*
 * Offers the factions as tiles across the middle and hands the chosen ones to the deck maker.
 * init() names what has to be loaded, and compose() builds the tiles and the creation buttons.
 * From then on chosen_ holds the state: tap() adds to it or takes from it, show() marks the tile,
 * and showCreation() colours the buttons. Tiles and buttons that look disabled still take taps,
 * because tap() and create() answer them with a sound and an explanation.
 */
#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "client/controller/DialogPopupController.h"
#include "client/core/collection/UserCardsModel.h"
#include "client/core/decks/NewDeckMaker.h"
#include "client/core/factions/TeamsModel.h"
#include "client/core/factions/UserFactionsModel.h"
#include "client/core/unlocks/UnlocksStrategy.h"
#include "client/framework/input/DoubleClicks.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/ui/Brightness.h"
#include "client/ui/Group.h"
#include "client/ui/button/BitmapTextButton.h"
#include "client/views/factions/DrawFactionTile.h"
#include "client/views/popups/SpecialPopupView.h"

namespace quill {

/// Lets the player choose the factions of a new deck. It covers the whole screen.
class NewDeckScreen : public SpecialPopupView {
protected:
    void init() override;
    void compose() override;
    void goBack() override { closeFromButton(); }

private:
    // The tile belongs to the row in which it stands. The bare pointer holds as long as the row
    // does, for no tile is replaced after addFactions().
    struct Choice {
        std::string faction;
        Button* tile;
    };

    void addFactions();
    std::shared_ptr<Button> drawFaction(const std::string& faction);
    void addCreation();
    void tap(const std::string& faction, Button& tile);
    void unselect(std::vector<Choice>::iterator choice);
    void show(Button& tile, bool isChosen);
    /// Grey as long as nothing is chosen, or the only faction in colour would look chosen.
    void showCreation();
    void create(bool isStandardMode);

    Inject<DoubleClicks> doubleClicks_;
    Inject<DrawFactionTile> drawTile_;
    Inject<NewDeckMaker> maker_;
    Inject<TeamsModel> teams_;
    Inject<UnlocksStrategy> unlocks_;
    Inject<UserCardsModel> cards_;
    Inject<UserFactionsModel> factions_;
    // No faction is in it twice, since a second tap on one takes it out.
    std::vector<Choice> chosen_;  // the oldest first
    // One button, or two for a player with legacy cards, kept so that they change their look
    // together.
    std::vector<std::shared_ptr<Button>> creation_;
};

INJECTABLE(NewDeckScreen)

namespace {

constexpr const char* GROUND = "background/qm_deck_build_bg.jpg";
// Also half of the width that the tiles share: 2 * 568 = 1136.
constexpr double MIDDLE = 568;
constexpr double TITLE_Y = 42;

// From the middle of the screen.
constexpr double DIRECTIONS_Y = -206;
constexpr double TILES_Y = -10;
constexpr double TILE_WIDTH = 160;
constexpr double CHOSEN_SCALE = 1.1;
constexpr double CHOSEN_LIGHT = 0.1;
constexpr double CHOICE_SECONDS = 0.1;

constexpr double BUTTONS_Y = -76;  // from the lower edge
constexpr double BESIDE = 160;     // of the middle, where there are two

}  // namespace

void NewDeckScreen::init() {
    dock(Dock::UPPER_LEFT);
    requireCms();
    requireDLC();
    preloadImage(GROUND);
    for (const char* sheet : {"ui-collection", "ui-factionTiles"}) preloadSheet(sheet);
}

void NewDeckScreen::compose() {
    composeWithoutBlur(Shrouds::INVISIBLE);
    ignoreShroud();
    addBackground(GROUND, Dock::UPPER_CENTER);
    addButton("backButton", localeText("hud.back"), 4, 9, {.sound = ClickSounds::NONE},
              [this] { closeFromButton(); });
    addLabel(localeText("decks.newDeck"), MIDDLE, TITLE_Y, {.size = 48});
    addFactions();
    addCreation();
}

void NewDeckScreen::addFactions() {
    const auto factions = teams_->all(cmsVersion());
    const auto row = addDocked(Dock::CENTER);
    // With a single faction there is nothing to choose between, so the directions are worded
    // differently.
    const bool hasChoice = factions_->count() > 1;
    row->addLabel(localeText(hasChoice ? "deckEditor.newDeck.directions"
                                       : "deckEditor.newDeck.directions.newUser"),
                  0, DIRECTIONS_Y, {.size = 26});
    const auto count = static_cast<double>(factions.size());
    // Equal gaps between the tiles and at both edges. Five tiles take 800 of 1136, which leaves
    // six gaps of 56. Seven still fit, with gaps of 2; with more the gap is negative and they
    // overlap.
    const double gap = (2 * MIDDLE - count * TILE_WIDTH) / (count + 1);
    // The middle of the first tile, counted from the middle of the screen: with five tiles 56 + 80
    // - 568 = -432. Steps of 216 then bring the last one to 432, its mirror image.
    double x = gap + TILE_WIDTH / 2 - MIDDLE;
    for (const Team* faction : factions) {
        row->add(drawFaction(faction->name), x, TILES_Y);
        x += TILE_WIDTH + gap;
    }
}

std::shared_ptr<Button> NewDeckScreen::drawFaction(const std::string& faction) {
    const auto tile = drawTile_->create(faction);
    // This changes the look alone; tap() asks again whether the faction is unlocked.
    if (!factions_->isUnlocked(faction)) tile->showAsDisabled();
    // The callback belongs to the tile, so it holds a plain reference: a shared pointer would let
    // the tile keep itself alive. The name is copied because the callback outlives this call.
    tile->addClickCallback([this, faction, &tile = *tile] { tap(faction, tile); });
    return tile;
}

void NewDeckScreen::tap(const std::string& faction, Button& tile) {
    if (!factions_->isUnlocked(faction)) {
        sound_->playSound(SoundKey::DEAD_BUTTON);
        dialogs_->basic(localeText("deckEditor.newDeck.unlock"));
        return;
    }
    const auto chosen = std::ranges::find(chosen_, faction, &Choice::faction);
    if (chosen != chosen_.end()) {
        if (doubleClicks_->isSecondHalf()) return;  // the first one has chosen it
        sound_->playSound(SoundKey::BACK);
        unselect(chosen);
        return;
    }
    sound_->playSound(SoundKey::UI_BUTTON);
    // Asked at each tap, not kept, so the limit follows the player's unlocks.
    const std::size_t most = unlocks_->isDualFactionUnlocked(cmsVersion()) ? 2 : 1;
    // At the limit the oldest choice makes way: with A and B chosen, a tap on C leaves B and C.
    // Where one is the most, the new faction simply replaces the old.
    if (chosen_.size() == most) unselect(chosen_.begin());
    chosen_.push_back({faction, &tile});
    show(tile, true);
    showCreation();
}

void NewDeckScreen::unselect(std::vector<Choice>::iterator choice) {
    // The tile is reset before the entry is erased, as the iterator is no longer valid afterwards.
    show(*choice->tile, false);
    chosen_.erase(choice);
    showCreation();
}

// Sets brightness and size to fixed values, not relative to the present ones, so a tap during the
// tween still ends at 1.1 or at 1.
void NewDeckScreen::show(Button& tile, bool isChosen) {
    setBrightness(tile, isChosen ? CHOSEN_LIGHT : 0);
    const double scale = isChosen ? CHOSEN_SCALE : 1;
    tweener_->to(tile.shared_from_this(), CHOICE_SECONDS,
                 {{platform::SCALE_X, scale}, {platform::SCALE_Y, scale}});
}

void NewDeckScreen::addCreation() {
    const auto buttons = addDocked(Dock::BOTTOM_CENTER);
    // This helper lives no longer than the method and may capture by reference. The click callback
    // stays with the button, so it holds the mode by value.
    const auto addOne = [&](const char* key, const char* text, double x, bool isStandardMode) {
        const auto button = buttons->addButton(key, localeText(text), 0, 0,
                                               {.size = 30, .sound = ClickSounds::NONE},
                                               [this, isStandardMode] { create(isStandardMode); });
        button->moveTo(x, BUTTONS_Y);
        // Nothing is chosen yet when the screen is composed.
        button->showAsDisabled();
        creation_.push_back(button);
    };
    // Without legacy cards there is no kind of deck to choose: one button in the middle, always
    // for standard mode.
    if (!cards_->hasLegacyCards()) return addOne("newDeckContinue", "decks.new.create", 0, true);
    addOne("newDeckLegacy", "decks.new.create.legacy", -BESIDE, false);
    addOne("newDeckContinue", "decks.new.create.standard", BESIDE, true);
}

void NewDeckScreen::showCreation() {
    for (const auto& button : creation_) {
        chosen_.empty() ? button->showAsDisabled() : button->showAsEnabled();
    }
}

void NewDeckScreen::create(bool isStandardMode) {
    // Grey buttons still take taps, so an empty choice gets this far and is explained.
    if (chosen_.empty()) {
        sound_->playSound(SoundKey::DEAD_BUTTON);
        dialogs_->basic(localeText("deckEditor.newDeck.noFactions"));
        return;
    }
    sound_->playSound(SoundKey::CLICK_CARD_REVERSE);
    std::vector<std::string> teams;
    // The factions go to the maker in the order in which they were chosen, the oldest first.
    for (const Choice& choice : chosen_) teams.push_back(choice.faction);
    maker_->teamsSelected(teams, isStandardMode);
}

}  // namespace quill
