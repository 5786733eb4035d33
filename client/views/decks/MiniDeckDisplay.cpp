#include "client/views/decks/MiniDeckDisplay.h"

#include <algorithm>

#include "client/framework/display/UIScaling.h"
#include "client/views/cards/CardPool.h"
#include "client/views/cards/DrawCard.h"
#include "client/views/decks/MiniCard.h"
#include "platform/display/Image.h"

namespace quill {

INJECTABLE(MiniDeckDisplay)

namespace {

constexpr double WIDTH = 1136;
constexpr double TOP = -140;   // from the lower edge of the screen
constexpr double BEHIND = 16;  // how far further copies look out at the top
constexpr double SLIDE_SECONDS = 0.1;

constexpr double ARROWS_Y = -186;

// The large card, as the middle of the screen's lower edge sees it.
constexpr double LARGE_SCALE = 0.807;
constexpr double LARGE_Y = -355;
constexpr double MARGIN = 10;
constexpr double GROWTH_SECONDS = 0.08;

}  // namespace

void MiniDeckDisplay::postConstruct() {
    addShroud();
    list_ = addList<UserCard>(0, TOP, WIDTH, MiniCard::HEIGHT,
                              {.rows = 1,
                               .scrollX = true,
                               .paddingY = BEHIND,
                               .cellWidth = MiniCard::WIDTH,
                               .cellHeight = MiniCard::HEIGHT,
                               .renderAll = true},
                              {.key = [](const UserCard& card) { return card.name; },
                               .draw =
                                   [this](const UserCard& card) {
                                       return draw_->create(card.name, card.quantity, version_);
                                   },
                               .update =
                                   [this](platform::DisplayObject& item, const UserCard& card) {
                                       draw_->update(static_cast<MiniCard&>(item), card.name,
                                                     card.quantity, version_);
                                   }});
    list_->setTween(ItemTween{.seconds = SLIDE_SECONDS, .values = {}, .alsoNewItems = false});
    addArrows(list_.view(),
              {.back = {arrows_.back, ARROWS_Y}, .on = {arrows_.on, ARROWS_Y}, .step = 3});
    const auto onItem = [this](const auto& event, auto function) {
        list_->events().listen(event, life(), [function](const ItemTouch& touch) {
            if (touch.item) function(static_cast<const MiniCard&>(*touch.item));
        });
    };
    onItem(ScrollerEvent::HELD, [this](const MiniCard& card) {
        // Who only looks at a card doesn't want to take it out.
        list_->forgetTouch();
        inspect(card);
    });
    onItem(ScrollerEvent::HOLD_OVER, [this](const MiniCard&) { cancelInspect(); });
    onItem(ScrollerEvent::RIGHT_CLICK, [this](const MiniCard& card) {
        const bool isShown = inspected_ && inspected_->spellName == card.spellName;
        isShown ? void(cancelInspect()) : inspect(card);
    });
}

void MiniDeckDisplay::addShroud() {
    shroud_ = add(std::make_shared<platform::Quad>(1, 1, 0x000000));
    shroud_->setAlpha(Shrouds::LIGHT.alpha);
    shroud_->setVisible(false);
    onTap(*shroud_, [this] { cancelInspect(); });
    listen(UIEvent::SCALED, &MiniDeckDisplay::coverScreen);
}

void MiniDeckDisplay::coverScreen() {
    if (shroud_->visible()) cover(*shroud_, screen());
}

void MiniDeckDisplay::inspect(const MiniCard& card) {
    cancelInspect();
    shroud_->setVisible(true);
    coverScreen();
    inspected_ = HeldCard(pool_->request(card.spellName, {}, {}, version_));
    inspected_->setContainerScale(LARGE_SCALE);
    const auto from = stageToLocal(getItemGlobalPos(card));
    const double room = inspected_->width() / 2 + MARGIN;
    add(inspected_.get(), from.x, from.y)->setScale(MiniCard::WIDTH / inspected_->width());
    onTap(*inspected_, [this] { cancelInspect(); });
    tweener_->to(inspected_.get(), GROWTH_SECONDS,
                 {{platform::X, std::clamp(from.x, room, WIDTH - room)},
                  {platform::Y, LARGE_Y},
                  {platform::SCALE_X, 1},
                  {platform::SCALE_Y, 1}});
}

bool MiniDeckDisplay::cancelInspect() {
    if (!inspected_) return false;
    shroud_->setVisible(false);
    inspected_.release();
    return true;
}

void MiniDeckDisplay::dispose() {
    if (!disposed()) cancelInspect();
    Panel::dispose();
}

void MiniDeckDisplay::setData(std::vector<UserCard> cards) {
    cancelInspect();
    list_.setRows(std::move(cards));
}

void MiniDeckDisplay::onSelect(std::function<void(const UserCard&)> selected) {
    list_.onSelect(std::move(selected));
}

std::shared_ptr<MiniCard> MiniDeckDisplay::findItemInDeck(std::string_view card) const {
    const auto& rows = list_.rows();
    const auto found = std::ranges::find(rows, card, &UserCard::name);
    if (found == rows.end()) return nullptr;
    return std::static_pointer_cast<MiniCard>(
        list_->getItemAt(static_cast<int>(found - rows.begin())));
}

platform::Point MiniDeckDisplay::getItemGlobalPos(const MiniCard& card) const {
    const double x = list_->scroll().x + MiniCard::WIDTH * (list_->getItemIndex(card) + 0.5);
    return list_->localToStage({x, MiniCard::HEIGHT / 2});
}

platform::Point MiniDeckDisplay::reveal(const MiniCard& card) {
    const double x = list_->reveal(list_->getItemIndex(card));
    return list_->localToStage({x, MiniCard::HEIGHT / 2});
}

}  // namespace quill
