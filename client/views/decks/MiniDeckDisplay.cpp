#include "client/views/decks/MiniDeckDisplay.h"

#include "client/framework/config/PlatformConstants.h"
#include "client/ui/button/Button.h"
#include "client/views/decks/MiniCard.h"

namespace quill {

INJECTABLE(MiniDeckDisplay)

namespace {

constexpr double WIDTH = 1136;
constexpr double TOP = -140;   // from the lower edge of the screen
constexpr double BEHIND = 16;  // how far further copies look out at the top
constexpr double SLIDE_SECONDS = 0.1;

constexpr double ARROWS_Y = -162;
constexpr double ARROWS_X = 205;  // from both sides
constexpr int CARDS_A_STEP = 3;

}  // namespace

void MiniDeckDisplay::postConstruct() {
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
    list_->setButtonScroll(CARDS_A_STEP);
    if (platform_->isPC()) addArrows();
}

void MiniDeckDisplay::addArrows() {
    arrows_ = addGroup(0, ARROWS_Y);
    arrows_->addImageButton("pcScrollArrow_small_left", 0, 0, [this] { list_->buttonLeft(); })
        ->moveTo(ARROWS_X, 0);
    arrows_->addImageButton("pcScrollArrow_small_right", 0, 0, [this] { list_->buttonRight(); })
        ->moveTo(WIDTH - ARROWS_X, 0);
}

void MiniDeckDisplay::setData(std::vector<UserCard> cards) {
    if (arrows_) arrows_->setVisible(!cards.empty());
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

}  // namespace quill
