#include <algorithm>
#include <memory>
#include <string>
#include <tuple>
#include <vector>

#include "client/controller/DialogPopupController.h"
#include "client/controller/StateEvent.h"
#include "client/core/castles/CustomCastlesModel.h"
#include "client/core/castles/UpdateCastle.h"
#include "client/core/castles/UserCastlesModel.h"
#include "client/core/content/LocalizedCMSText.h"
#include "client/core/decks/UserDecksModel.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/ui/button/Button.h"
#include "client/ui/list/List.h"
#include "client/views/castles/CastleFigure.h"
#include "client/views/popups/SpecialPopupView.h"

namespace quill {

/// Lets the player choose the castle of a deck, whose id is its datum `deckId`.
class CastleSelectPopup : public SpecialPopupView {
protected:
    void init() override;
    void compose() override;

private:
    struct Castle {
        std::string name;
        std::string title;
        bool owned;
    };

    /// The player's own first, then those that are still to be found.
    std::vector<Castle> castles();
    std::shared_ptr<platform::DisplayObject> drawCastle(const Castle& castle);
    void select(const Castle& castle);

    Inject<CustomCastlesModel> all_;
    Inject<LocalizedCMSText> texts_;
    Inject<UpdateCastle> update_;
    Inject<UserCastlesModel> owned_;
    Inject<UserDecksModel> decks_;
    double nameSize_ = 22;
};

INJECTABLE(CastleSelectPopup)

namespace {

// From the picture's upper edge.
constexpr double TITLE_Y = 52;
constexpr double DECK_Y = 82;
constexpr double LIST_Y = 100;
constexpr double LIST_HEIGHT = 292;
constexpr double FIGURE_Y = 279 - LIST_Y;
constexpr double NAME_Y = 378 - LIST_Y;

constexpr double MARGIN = 30;
constexpr double ITEM_WIDTH = 188;  // the sixth castle is half seen: there are more
constexpr double NAME_WIDTH = 178;
constexpr double FIGURE_SCALE = 1.2;
constexpr double ARROW_Y = 230;

}  // namespace

void CastleSelectPopup::init() {
    requireCms();
    preloadBackground("background/qm_collection_deck_set_castle.png");
}

void CastleSelectPopup::compose() {
    SpecialPopupView::compose();
    listen(StateEvent::SWITCH_STATE, &CastleSelectPopup::close);
    const auto deck = decks_->getDeck(externalData()->text("deckId"));
    if (!deck) return close();
    addLabel(localeText("setCastle.title"), 0, TITLE_Y - centerY(), {.size = 32});
    addLabel(deck->label, 0, DECK_Y - centerY(), {.size = 22});
    auto list =
        addList<Castle>(MARGIN - centerX(), LIST_Y - centerY(), 2 * (centerX() - MARGIN),
                        LIST_HEIGHT, {.rows = 1, .scrollX = true, .cellWidth = ITEM_WIDTH},
                        {.key = [](const Castle& castle) { return castle.name; },
                         .draw = [this](const Castle& castle) { return drawCastle(castle); }});
    list.onSelect([this](const Castle& castle) { select(castle); });
    std::vector<Castle> rows = castles();
    // All in the size in which the longest has room.
    for (const Castle& castle : rows) {
        nameSize_ =
            drawer_->text(castle.title, {.size = nameSize_, .widest = NAME_WIDTH})->shownSize();
    }
    list.setRows(std::move(rows));
    addArrows(list.view(), {.back = {6 - centerX(), ARROW_Y - centerY()},
                            .on = {centerX() - 54, ARROW_Y - centerY()},
                            .step = 3});
}

std::vector<CastleSelectPopup::Castle> CastleSelectPopup::castles() {
    std::vector<std::string> names = owned_->getList();
    for (const CustomCastle* castle : all_->allAvailable(cmsVersion())) {
        if (!std::ranges::count(names, castle->name)) names.push_back(castle->name);
    }
    std::vector<Castle> castles;
    for (const std::string& name : names) {
        const bool isOwned = owned_->hasCastle(name) || name == CustomCastle::NEUTRAL;
        castles.push_back({name, texts_->getAndParse("_castle." + name, cmsVersion()), isOwned});
    }
    std::ranges::sort(castles, {},
                      [](const Castle& castle) { return std::pair(!castle.owned, castle.title); });
    return castles;
}

std::shared_ptr<platform::DisplayObject> CastleSelectPopup::drawCastle(const Castle& castle) {
    const auto item = injector_->instantiate<Button>();
    // However wide the castle is, its place is as wide as any other, and all of it can be tapped.
    item->setPivotX(ITEM_WIDTH / 2);
    item->add(std::make_shared<platform::Quad>(ITEM_WIDTH, LIST_HEIGHT, 0))
        ->setAlpha(Shrouds::INVISIBLE.alpha);
    const auto figure = item->addPart<CastleFigure>(ITEM_WIDTH / 2, FIGURE_Y);
    figure->setScale(FIGURE_SCALE);
    figure->showCastle(castle.name);
    item->addLabel(castle.title, ITEM_WIDTH / 2, NAME_Y, {.size = nameSize_});
    if (!castle.owned) item->showAsDisabled();
    return item;
}

void CastleSelectPopup::select(const Castle& castle) {
    if (isClosing()) return;
    sound_->playSound(SoundKey::UI_BUTTON);
    if (!castle.owned) {
        dialogs_->basicWithTitle(localeText("explain.castle.title"), localeText("explain.castle"));
        return;
    }
    if (!beginLoadingForThis()) return;
    update_->update(externalData()->text("deckId"), castle.name, life().guard([this](bool success) {
        endLoadingForThis();
        if (success) close();
    }));
}

}  // namespace quill
