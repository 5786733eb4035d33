/*
 * Draws the prizes of a tournament as a row of columns, each with its number of wins on top, a
 * picture beneath and amounts of currency under that. Every call of show() empties the panel and
 * builds it anew. A reward is a text of parts split by commas: the first tells its kind, the
 * second the pack or the amount.
 */
#include "client/views/draft/DraftPrizes.h"

#include "base/Split.h"
#include "client/core/draft/TournamentModesModel.h"
#include "client/ui/Amount.h"
#include "client/views/packs/DrawPack.h"

namespace quill {

INJECTABLE(DraftPrizes)

namespace {

constexpr double STEP = 72;
constexpr double WINS_Y = 8;
constexpr double PICTURE_Y = 50;
constexpr double PICTURE_HEIGHT = 62;
constexpr double COIN_HEIGHT = 40;
constexpr double AMOUNT_Y = 92;
constexpr double AMOUNT_STEP = 20;
constexpr double FAINT = 0.5;
constexpr double LARGE = 1.12;

const char* coinOf(const std::string& kind) {
    return kind == "silverAward" ? "silverIconPackLocked" : "cardPointIconPopup";
}

}  // namespace

void DraftPrizes::show(const std::string& mode, const std::string& version, std::int32_t wins) {
    removeChildren(true);
    const auto prizes = prizes_->of(mode, version);
    // Centres the row on 0. Four prizes begin at -72 * 3 / 2 = -108 and go on at -36, 36 and 108.
    double x = -STEP * (double(prizes.size()) - 1) / 2;
    for (const TournamentPrize* prize : prizes) {
        const auto column = addGroup(x, 0);
        addPrize(*column, *prize, version);
        // Prizes for fewer wins fade and the one just reached grows. The default of -1 lies below
        // any count of wins, so all columns then look alike.
        if (prize->wins < wins) column->setAlpha(FAINT);
        if (prize->wins == wins) column->setScale(LARGE);
        x += STEP;
    }
}

void DraftPrizes::addPrize(Group& column, const TournamentPrize& prize,
                           const std::string& version) {
    column.addLabel(localeText("draft.winText", {std::to_string(prize.wins)}), 0, WINS_Y,
                    {.size = 17});
    std::shared_ptr<platform::Image> picture;
    double y = AMOUNT_Y;
    for (const std::string& reward : prize.reward) {
        const auto parts = split(reward, ',');
        if (parts.size() < 2) continue;
        if (parts[0] == "pack") {
            picture = column.addPicture(packs_->pictureOf(parts[1], version), 0, PICTURE_Y);
            // Scales to a common height: 124 becomes 62 with a factor of 0.5. If there is no
            // picture, the coin further down takes its place.
            if (picture) picture->setScale(PICTURE_HEIGHT / picture->contentBounds().height);
            continue;
        }
        column
            .addPart<Amount>(
                0, y, {.coin = coinOf(parts[0]), .size = 18, .coinFirst = true, .coinHeight = 18})
            ->setText(parts[1]);
        y += AMOUNT_STEP;
    }
    if (!picture) {
        picture = column.addImage("cardPointIconPopup", 0, PICTURE_Y);
        picture->setScale(picture->scaleX() * COIN_HEIGHT / picture->height());
    }
    centre(picture);
}

}  // namespace quill
