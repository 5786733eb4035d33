/*
 * Builds the panel at one side of the match screen, with deck, half card, faction signs and gold,
 * and keeps it current. init docks it and subscribes the update methods to events; compose creates
 * the parts once there is a match and fills them. Events may come before that, so each update
 * checks that its part exists. The player chosen in compose is the one whose gold and half card
 * are shown from then on.
 */
#include "client/views/sides/HudSide.h"

#include "client/core/board/FlipPlayerPositionStrategy.h"
#include "client/core/looks/LookTables.h"
#include "client/core/looks/UIMap.h"
#include "client/framework/assets/FontStrategy.h"
#include "rules/play/hand/DrawCardsFromCount.h"
#include "rules/play/hand/MaxGoldStrategy.h"
#include "rules/state/actions/ActionEvent.h"
#include "rules/state/actions/ActionPlaybackEvent.h"
#include "rules/state/match/IsTutorialStrategy.h"
#include "rules/state/match/MapsModel.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/ResourceEvent.h"
#include "rules/state/match/SpellEvent.h"
#include "rules/state/pieces/CombatObjectEvent.h"

namespace quill {

INJECTABLE(HudCenterLeftV2)
INJECTABLE(HudCenterRightV2)
INJECTABLE(HudCoinIcon)

namespace {

constexpr std::uint32_t GREEN = 0x00FF00;
constexpr double COIN_SCALE = 1.65;
constexpr std::int32_t TWO_DIGITS = 10;

constexpr double DECK_Y = -56;
constexpr double SHADOW_WIDTH = 254;
// Added to the deck's place: on the left side, with the deck at 10, -56, the shadow goes to -66,
// -84.
constexpr platform::Point SHADOW{-76, -28};  // seen from the deck
constexpr platform::Point HALF_CARD{20, -12};
constexpr double FACTION_HEIGHT = 26;

}  // namespace

void HudCoinIcon::postConstruct() {
    using platform::TextAlign;
    coin_ = addImage("goldIconBuilding");
    // Enlarges relative to the scale the picture already has.
    coin_->setScaleX(coin_->scaleX() * COIN_SCALE);
    coin_->setScaleY(coin_->scaleY() * COIN_SCALE);
    value_ = addText({}, -22, 19, {.size = 25, .align = TextAlign::RIGHT, .width = 45});
    max_ = addText({}, 24, 19,
                   {.size = 25, .align = TextAlign::LEFT, .width = 45, .letterSpacing = 1});
    centre_ = addText({}, 10, 19, {.size = 25, .width = 44, .letterSpacing = 1});
    treasure_ =
        addText({}, 68, 21, {.size = 22, .color = GREEN, .width = 45, .font = FontStrategy::MAIN});
    setTouchable(false);
}

void HudCoinIcon::placeTreasure(double x, platform::TextAlign align) {
    treasure_->setX(x);
    auto format = treasure_->format();
    format.align = align;
    treasure_->setFormat(format);
}

void HudCoinIcon::show(const Purse& purse) {
    // Gold equal to the maximum stays white; one more turns it green.
    const std::uint32_t color = purse.gold > purse.max ? GREEN : Letters::WHITE;
    // The maximum decides, not the gold: 3 of 9 reads "3/9", while 3 of 10 shows a centred 3. Both
    // gold texts are filled either way, and visibility picks one.
    const bool isNarrow = purse.max < TWO_DIGITS;
    for (const auto& text : {value_, centre_}) {
        text->setText(std::to_string(purse.gold));
        text->setColor(color);
    }
    max_->setText("/" + std::to_string(purse.max));
    value_->setVisible(isNarrow);
    max_->setVisible(isNarrow);
    centre_->setVisible(!isNarrow);
    treasure_->setText("+" + std::to_string(purse.treasure));
    // Nothing owed hides the text, so "+0" doesn't show.
    treasure_->setVisible(purse.treasure > 0);
}

platform::Point HudCoinIcon::middle() const {
    return localToStage({coin_->width() / 2, coin_->height() / 2});
}

// The offsets differ by side, and so does the treasure: here it stands right of the coin at 68, on
// the other side left of it at -55.
HudCenterLeftV2::HudCenterLeftV2()
    : HudSide({.dock = Dock::CENTER_LEFT,
               .isLeft = true,
               .deck = 10,
               .factions = 2,
               .coin = 15,
               .treasure = 68,
               .treasureAlign = platform::TextAlign::LEFT}) {}

HudCenterRightV2::HudCenterRightV2()
    : HudSide({.dock = Dock::CENTER_RIGHT,
               .isLeft = false,
               .deck = -86,
               .factions = -24,
               .coin = -82,
               .treasure = -55,
               .treasureAlign = platform::TextAlign::RIGHT}) {}

void HudSide::init() {
    dock(layout_.dock);
    for (const char* sheet : {"ui-hud", "ui-ingame-packed"}) preloadSheet(sheet);
    listen(FAST_COPY_MATCH_UPDATE, &HudSide::updateGold);
    listen(SpellEvent::LIST_UPDATED, &HudSide::updateGold);
    listen(ResourceEvent::UPDATE, &HudSide::updateGold);
    listen(MatchEvent::MATCH_UPDATED, &HudSide::updateGold);
    listen(MatchEvent::MATCH_UPDATED, &HudSide::updateFactions);
    listen(FAST_COPY_MATCH_UPDATE, &HudSide::updateHalfCard);
    listen(MatchEvent::MATCH_UPDATED, &HudSide::updateHalfCard);
    listen(SpellEvent::LIST_UPDATED, &HudSide::updateHalfCard);
    // Action playback can change the half card as well, so it listens to two events more than the
    // gold and the factions do.
    listen(ActionPlaybackEvent::UPDATE, &HudSide::updateHalfCard);
    listen(ActionEvent::DISPLAY_COMPLETE, &HudSide::updateHalfCard);
}

// Without a flip the left panel shows player1 and the right one player2; with a flip they swap.
// The two sides differ in isLeft, so under the same flip they don't show the same player.
bool HudSide::isFirst() const { return layout_.isLeft != flip_->doFlip(); }

void HudSide::compose() {
    if (!match_->current()) return;
    // Has to be set before the updates below, which ask for gold and half card by this player.
    player_ = isFirst() ? match_->current()->player1 : match_->current()->player2;
    addDeck();
    factions_ = addGroup(layout_.factions, -48);
    factions_->setTouchable(false);
    coin_ = add(injector_->instantiate<HudCoinIcon>(), layout_.coin, -135);
    coin_->placeTreasure(layout_.treasure, layout_.treasureAlign);
    // Fills the new parts at once, without waiting for the next event.
    updateFactions();
    updateGold();
    updateHalfCard();
}

// A touch on it belongs to the board, which tells about the deck.
void HudSide::addDeck() {
    const auto shadow = addImage(shadowKey(), layout_.deck + SHADOW.x, DECK_Y + SHADOW.y);
    shadow->setWidth(SHADOW_WIDTH);
    // Setting the width alone would distort the picture; taking over the horizontal scale keeps
    // its proportions.
    shadow->setScaleY(shadow->scaleX());
    // The colour follows the player and the ending follows the side: a flipped left panel takes
    // "hudDeck_red_left".
    deck_ = addImage(std::string("hudDeck_") + (isFirst() ? "blue" : "red") +
                         (layout_.isLeft ? "_left" : "_right"),
                     layout_.deck, DECK_Y);
    halfCard_ = addImage("hudHalfCard", layout_.deck + HALF_CARD.x, DECK_Y + HALF_CARD.y);
    for (const auto& image : {shadow, deck_, halfCard_}) image->setTouchable(false);
}

void HudSide::updateHalfCard() {
    // Without a match the half card is hidden, and draws_ isn't asked.
    if (halfCard_) halfCard_->setVisible(match_->current() && draws_->hasPart(player_));
}

// Prefers the map's own deck shadow, then its general shadow, then the mountain one, which also
// serves when there is no map or no row for it. It is read while the deck is built, so a later map
// change doesn't reach an existing panel.
std::string HudSide::shadowKey() const {
    const Map* map = maps_->current();
    const MapSpriteData* row = map ? shadows_->get(map->name) : nullptr;
    if (row && !row->deckShadowKey.empty()) return row->deckShadowKey;
    return row && !row->shadow.empty() ? row->shadow : "shadow-mountain";
}

// Needs a current match, which updateFactions checks before it calls. The list belongs to the
// match and isn't copied.
const std::vector<std::string>& HudSide::factions() const {
    const Match& match = *match_->current();
    return isFirst() ? match.getPlayer1_teams() : match.getPlayer2_teams();
}

void HudSide::updateFactions() {
    if (!factions_ || !match_->current()) return;
    // The signs are rebuilt from scratch, so repeated updates don't pile them up.
    factions_->removeChildren(true);
    factions_->setVisible(!tutorial_->isAnyTutorialMatch());
    double y = 0;
    for (const std::string& faction : factions()) {
        const std::string key = "hudFaction_" + faction;
        if (!pictures_->getImage(key)) continue;  // who belongs to none has no sign
        factions_->addImage(key, 0, y);
        // Moves down after a sign was really added, so a faction without a picture leaves no gap:
        // of three with the second missing, the others stand at 0 and 26.
        y += FACTION_HEIGHT;
    }
}

void HudSide::updateGold() {
    if (!coin_ || !match_->current()) return;
    // Hiding takes the whole icon away; the numbers are still updated beneath, so they are right
    // when it shows again.
    coin_->setVisible(!tutorial_->isTutorialHideGold());
    coin_->show({.gold = match_->getGoldAmount(player_),
                 .max = maxGold_->getDisplayMax(player_),
                 .treasure = match_->getTreasureAmount(player_)});
}

}  // namespace quill
