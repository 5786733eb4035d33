/*
 * Shows a deck as a scrolling list of small cards and enlarges the tapped one over a dark shroud.
 * A tap on the shroud or on the large card puts it back. The large card is requested from a pool
 * and kept in large_, which also tells whether one is open, so it has to be released on both ways
 * out, putBack and dispose.
 */
#include "client/views/decks/DeckCards.h"

#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/views/cards/CardPool.h"
#include "client/views/cards/DrawCard.h"
#include "client/views/decks/MiniCard.h"

namespace quill {

INJECTABLE(DeckCards)

namespace {

constexpr double BEHIND = 16;  // how far further copies look out at the top

}  // namespace

void DeckCards::postConstruct() {
    // BEHIND is used both as the gap between rows and as the offset at the top, so that the copies
    // looking out above a card have room in the first row too.
    list_ = addList<UserCard>(0, 0, width(), height_,
                              {.columns = columns_,
                               .gapY = BEHIND,
                               .scrollY = true,
                               .offsetY = BEHIND,
                               .cellWidth = MiniCard::WIDTH,
                               .cellHeight = MiniCard::HEIGHT},
                              {.key = [](const UserCard& card) { return card.name; },
                               .draw =
                                   [this](const UserCard& card) {
                                       return draw_->create(card.name, card.quantity, version_);
                                   }});
    list_.onSelect([this](const UserCard& card) { enlarge(card); });
    // Only 1 by 1 here; enlarge stretches it over the screen as it is at that moment. It is added
    // after the list in order to lie above it.
    shroud_ = add(std::make_shared<platform::Quad>(1, 1, 0x000000));
    shroud_->setAlpha(Shrouds::STANDARD.alpha);
    shroud_->setVisible(false);
    onTap(*shroud_, [this] { putBack(); });
}

double DeckCards::width() const { return columns_ * MiniCard::WIDTH; }

void DeckCards::enlarge(const UserCard& card) {
    constexpr double SECONDS = 0.1;
    constexpr double SMALL = 0.5;
    sound_->playSound(SoundKey::CARD_HOLD);
    const auto area = screen();
    cover(*shroud_, area);
    shroud_->setVisible(true);
    large_ = HeldCard(pool_->request(card.name, {}, {.baseCard = true}, version_));
    // Added after the shroud, and so drawn over it.
    const auto shown = add(large_.get(), area.x + area.width / 2, area.y + area.height / 2);
    onTap(*shown, [this] { putBack(); });
    // Starts at half size and grows to the scale the card already has.
    tweener_->from(shown, SECONDS, {{platform::SCALE_X, SMALL}, {platform::SCALE_Y, SMALL}});
}

void DeckCards::putBack() {
    // With no card held this does nothing, not even play the sound.
    if (!large_) return;
    sound_->playSound(SoundKey::CLICK_CARD_REVERSE);
    shroud_->setVisible(false);
    large_.release();
}

void DeckCards::dispose() {
    if (disposed()) return;
    // Released before the base tears the panel down, so that the pool's card is no longer held by
    // then.
    large_.release();
    Panel::dispose();
}

}  // namespace quill
