/*
 * Lays the cards of a pack out in centred rows and lets each be looked at in full. begin empties
 * the table for a number of entries, lay makes one card per call, and appear shows them, so each
 * index must have been laid before appear measures it. A tap on a card goes either to inspect or,
 * while the player is still tapping fast, to the same way out as a tap beside the cards. That way
 * opens only when the table has finished appearing.
 */
#include "client/views/packs/OpenedCards.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "client/framework/config/PlatformConstants.h"
#include "client/framework/input/TapEvents.h"
#include "client/framework/localization/LocalizationRepository.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/views/cards/CardPool.h"
#include "client/views/cards/DrawCard.h"
#include "platform/tween/Clock.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/cards/SpellModel.h"

namespace quill {

INJECTABLE(OpenedCards)
INJECTABLE(RevealedCard)

namespace {

using platform::Point;
using platform::SCALE_X;
using platform::SCALE_Y;

/// The fewer cards, the larger.
struct Table {
    // The largest number of cards this row is for.
    int most;
    int columns;
    double scale;
};
// Sorted by the first number, as the search in tableFor requires.
constexpr Table TABLES[] = {{3, 3, 0.6},  {4, 4, 0.5},   {6, 3, 0.45},
                            {8, 4, 0.42}, {10, 5, 0.38}, {12, 6, 0.3}};
constexpr Table LARGEST{std::numeric_limits<int>::max(), 5, 0.3};

constexpr double MIDDLE_X = 706;
// One row lies above the heads of hare and snail, two begin higher.
constexpr double ONE_ROW_Y = 232;
constexpr double ROWS_Y = 290;
constexpr double CONTINUE_Y = 594;
constexpr Point GAP{25, 5};

constexpr double HURRY = 0.6;  // seconds from one tap to the next

const Table& tableFor(int count) {
    // Finds the first row with room for the count: 5 cards get the row for 6, with 3 columns at
    // 0.45, and 13 cards fall through to LARGEST.
    const auto* table = std::ranges::lower_bound(TABLES, count, {}, &Table::most);
    return table == std::end(TABLES) ? LARGEST : *table;
}

}  // namespace

HeldCard RevealedCard::make(const std::string& entry, const std::string& version,
                            double scale) const {
    constexpr double READABLE = 0.45;
    // At exactly 0.45, the size for six cards, the text is still shown; from seven cards on it is
    // hidden.
    const bool isSmall = scale < READABLE;
    const CardOptions options{.hideText = isSmall, .largeTitleMode = isSmall};
    HeldCard card(cards_->request(entry, {}, options, version));
    card->setContainerScale(scale);
    // What isn't a spell is loot, either points or some other bonus, and gets a fixed label
    // instead of a category.
    if (const Spell* spell = spells_->getSpell(entry, version)) {
        card->showRarity(texts_->getText("rarity." + spell->category), spell->category, true);
    } else {
        const bool isPoints = entry.starts_with(DrawCard::POINTS);
        card->showRarity(texts_->getText(isPoints ? "rarity.cpLoot" : "rarity.bonusLoot"), "loot",
                         true);
    }
    return card;
}

void OpenedCards::postConstruct() { table_ = addGroup(); }

void OpenedCards::begin(const std::vector<std::string>& entries, const std::string& version) {
    // Ends the tap listeners of the last pack, and its callback that would set canClose_ too early
    // for this one.
    opening_.renew();
    endInspection();
    canClose_ = false;
    isHurrying_ = true;
    tweener_->stop(*table_);
    // The sprites leave the table before cards_ gives them up.
    table_->removeChildren();
    table_->setVisible(false);
    cards_.clear();
    // Empty places, so that lay can fill each by its index.
    cards_.resize(entries.size());
    entries_ = entries;
    version_ = version;
}

// At least 1, so that rows can divide by it even without cards. Two cards get 2 columns, not the 3
// of their table.
int OpenedCards::columns() const { return std::clamp(count(), 1, tableFor(count()).columns); }

void OpenedCards::lay(int index) {
    cards_[index] = draw_->make(entries_[index], version_, tableFor(count()).scale);
}

Point OpenedCards::cellOf(int index) const {
    const CardSprite& card = *cards_[index];
    const int row = index / columns();
    // The last row may be shorter and is centred by itself. With 7 cards in 4 columns it holds 3,
    // so index 5 has column 1 - (3 - 1) / 2 = 0 and lies in the middle.
    const int inRow = std::min(columns(), count() - row * columns());
    return {(index % columns() - (inRow - 1) / 2.0) * (card.width() + GAP.x),
            (row - (rows() - 1) / 2.0) * (card.height() + GAP.y)};
}

void OpenedCards::appear() {
    constexpr double SECONDS = 0.5;
    constexpr double FROM = 1.4;
    sound_->playSound(SoundKey::PACK_OVERVIEW);
    // The first tap is measured from here.
    lastTap_ = clock_->seconds();
    table_->moveTo(MIDDLE_X, rows() > 1 ? ROWS_Y : ONE_ROW_Y);
    for (int i = 0; i < count(); ++i) {
        const auto& card = table_->add(cards_[i].get(), cellOf(i).x, cellOf(i).y);
        card->events().listen(TAP, opening_, [this, i] { tap(i); });
    }
    // The label is a child of the table, so the table's place is subtracted to keep it at the same
    // height on the screen for one row or several.
    table_->addLabel(localeText(platform_->tapToContinueKey()), MIDDLE_X - table_->x(),
                     CONTINUE_Y - table_->y(), {.size = 28});
    table_->setVisible(true);
    // The tween runs from the given values to the present ones, so these must be the final ones
    // first; a stopped tween may have left others.
    table_->setAlpha(1);
    table_->setScale(1);
    tweener_->from(table_, SECONDS, {{platform::ALPHA, 0}, {SCALE_X, FROM}, {SCALE_Y, FROM}},
                   {.ease = platform::Ease::QUAD_IN,
                    .onComplete = opening_.guard([this] { canClose_ = true; })});
}

void OpenedCards::onTapAnywhere() {
    // The exchange lets CLOSED be told once per pack, however often the player taps.
    if (!std::exchange(canClose_, false)) return;
    endInspection();
    tell(CLOSED);
}

/// Who has tapped all the way through the pack means no card, but the way on.
void OpenedCards::tap(int index) {
    const double pause = clock_->seconds() - std::exchange(lastTap_, clock_->seconds());
    // One pause of 0.6 seconds or more ends the hurry until the next pack. Taps 0.3 and 0.7
    // seconds after appear both count as hurried: the first comes too early to close, the second
    // closes. A first tap after 0.8 seconds inspects its card.
    isHurrying_ &= pause < HURRY;
    if (!isHurrying_) return inspect(index);
    onTapAnywhere();
}

void OpenedCards::inspect(int index) {
    // Must be known before endInspection resets the index. The enlarged card calls here with its
    // own index, so a tap on it closes it.
    const bool isSame = inspectedIndex_ == index;
    sound_->playSound(isSame ? SoundKey::CLICK_CARD_REVERSE : SoundKey::CARD_HOLD);
    endInspection();
    if (isSame) return;
    inspectedIndex_ = index;
    inspected_ = HeldCard(pool_->request(entries_[index], {}, {}, version_));
    inspected_->events().listen(TAP, looking_, [this, index] { inspect(index); });
    grow(*cards_[index]);
}

void OpenedCards::grow(const CardSprite& cell) {
    constexpr double SECONDS = 0.08;
    constexpr Point BESIDE{320, 120};
    const auto room = screen();
    const double halfWidth = inspected_->width() / 2;
    const double halfHeight = inspected_->height() / 2;
    const Point from{table_->x() + cell.x(), table_->y() + cell.y()};
    // Beside the cell, but kept 10 inside the screen at both sides; up and down it may stick out a
    // little. In a room from 0 to 1024, a card 300 wide gets no further right than 864.
    const double x = std::clamp(from.x + BESIDE.x, room.x + 10 + halfWidth,
                                room.x + room.width - 10 - halfWidth);
    const double y = std::clamp(from.y + BESIDE.y, room.y - 30 + halfHeight,
                                room.y + room.height + 10 - halfHeight);
    const double scale = cell.containerScale();
    tweener_->from(
        add(inspected_.get(), x, y), SECONDS,
        {{SCALE_X, scale}, {SCALE_Y, scale}, {platform::X, from.x}, {platform::Y, from.y}});
}

void OpenedCards::endInspection() {
    // The listener goes before the card does. All of this also runs when nothing is being
    // inspected.
    looking_.renew();
    inspectedIndex_ = -1;
    inspected_.release();
}

}  // namespace quill
