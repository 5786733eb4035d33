/*
 * Shows the odds of a pack in two columns, the table on the left and the notes on the right, below
 * a heading with the chance of a shiny card. The numbers come from the model, and compose closes
 * the popup at once if it has none.
 */
#include <cmath>

#include "client/core/packs/PacksModel.h"
#include "client/views/popups/SpecialPopupView.h"
#include "platform/data/Numbers.h"

namespace quill {

/// The chances of every card in a pack. It can only be opened while the server has told them.
class PackInfoView : public SpecialPopupView {
protected:
    void init() override;
    void compose() override;

private:
    void addHead(const PackInfo& info);
    void addOdds(const PackInfo& info);
    void addNotes();

    Inject<PackInfoModel> model_;
};

INJECTABLE(PackInfoView)

namespace {

using platform::TextAlign;

constexpr double LEFT = -350;
// Where the right column begins, not where it ends.
constexpr double RIGHT = 0;
constexpr double ODDS_RIGHT = -62;
constexpr double COLUMNS_Y = -82;
constexpr TextStyle HEADING{.size = 28, .align = TextAlign::LEFT};

/// 0.0123 as "1.23%".
std::string percent(double rate) { return platform::toText(std::round(1e4 * rate) / 100) + "%"; }

}  // namespace

void PackInfoView::init() { preloadBackground("background/qm_credits_popup.png"); }

void PackInfoView::compose() {
    SpecialPopupView::compose();
    // Checked before the parts are added, as they read the info without asking again.
    if (!model_->info()) return close();
    addHead(*model_->info());
    addOdds(*model_->info());
    addNotes();
}

void PackInfoView::addHead(const PackInfo& info) {
    constexpr double TITLE_Y = -227;
    constexpr double BODY_Y = -151;
    // The plain mean of the four rates: each rarity counts the same, however often it is drawn.
    const double shiny =
        (info.shiny_common + info.shiny_rare + info.shiny_fabled + info.shiny_legendary) / 4;
    addLabel(localeText("packInfo.title"), 0, TITLE_Y, {.size = 42});
    // Rounded to whole percents first, so a mean of 0.0437 is told as 4 percent.
    addLabel(localeText("packInfo.body",
                        {std::to_string(info.count), percent(std::round(100 * shiny) / 100)}),
             0, BODY_Y, {.size = 22, .color = Letters::BROWN, .width = 800});
}

void PackInfoView::addOdds(const PackInfo& info) {
    constexpr double TABLE_Y = -36;
    constexpr double NUMBERS = 200;  // how wide they are
    // Common cards are what the others leave: 0.01, 0.04 and 0.2 give 0.75.
    const double common = 1 - info.legendary_per_card - info.fabled_per_card - info.rare_per_card;
    addText(localeText("packInfo.oddsTitle"), LEFT, COLUMNS_Y, HEADING);
    addText(localeText("packInfo.tableLeft"), LEFT, TABLE_Y,
            {.size = 28, .color = Letters::BROWN, .align = TextAlign::LEFT});
    // The values fill the text by position, so their order must fit that of the names on the left.
    // The block begins at -262 and is 200 wide, which puts its right edge at ODDS_RIGHT.
    addText(localeText("packInfo.tableRight",
                       {percent(info.legendary_per_card), percent(info.fabled_per_card),
                        percent(info.rare_per_card), percent(common)}),
            ODDS_RIGHT - NUMBERS, TABLE_Y,
            {.size = 28, .color = Letters::BROWN, .align = TextAlign::RIGHT, .width = NUMBERS});
}

void PackInfoView::addNotes() {
    constexpr double NOTES_Y = -34;
    addText(localeText("packInfo.notesTitle"), RIGHT, COLUMNS_Y, HEADING);
    addText(localeText("packInfo.notesBody"), RIGHT, NOTES_Y,
            {.size = 18, .color = Letters::BROWN, .align = TextAlign::LEFT, .width = 368});
}

}  // namespace quill
