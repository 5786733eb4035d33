#include "client/core/collection/SortCards.h"
#include "client/core/decks/UserDeck.h"
#include "client/views/decks/CostCurve.h"
#include "client/views/decks/DeckCards.h"
#include "client/views/popups/SpecialPopupView.h"

namespace quill {

/// Shows what is in a deck. It is opened with the UserDeck, as "deck".
class DeckLookPopup : public SpecialPopupView {
protected:
    void init() override;
    void compose() override;

private:
    Inject<SortCards> order_;
};

INJECTABLE(DeckLookPopup)

namespace {

constexpr double TITLE_Y = -242;
constexpr double CURVE_Y = -218;
constexpr double CURVE_SCALE = 1.6;
constexpr double CARDS_Y = -164;
constexpr double ROW = 141;
constexpr double CARDS_HEIGHT = 3 * ROW + 16;  // and what looks out above the first
constexpr int COLUMNS = 5;
constexpr ArrowLook ARROWS{.back = {297, CARDS_Y}, .on = {297, 218}, .step = 2, .rowHeight = ROW};

}  // namespace

void DeckLookPopup::init() {
    requireCms();
    preloadBackground("background/qm_deck_look_popup.png");
}

void DeckLookPopup::compose() {
    composeWithoutBlur(Shrouds::STANDARD);
    const auto deck = externalData()->get<UserDeck>("deck");
    const auto cards = order_->count(deck.getCardList(), cmsVersion());
    addLabel(deck.label, 0, TITLE_Y, {.size = 34});
    const auto curve = addPart<CostCurve>(-CURVE_SCALE * CostCurve::WIDTH / 2, CURVE_Y);
    curve->setScale(CURVE_SCALE);
    curve->show(cards, cmsVersion());
    const auto beside = addGroup();  // below a card that is shown in full
    const auto list = addPart<DeckCards>(0, CARDS_Y, cmsVersion(), COLUMNS, CARDS_HEIGHT);
    list->setX(-list->width() / 2);
    list->show(cards);
    beside->addArrows(list->list(), ARROWS);
}

}  // namespace quill
