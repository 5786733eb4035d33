/*
 * Builds and refills the row of one run: a background, the shields of its factions, its matches
 * and a button to forfeit it. build() makes a sprite and hands it the run through show(), and
 * update() in the header calls the same show() on a row that exists. So the fixed parts belong in
 * postConstruct(), and whatever depends on the run must be set anew by show().
 */
#include "client/views/draft/DrawDraftGroup.h"

#include <algorithm>

#include "client/core/draft/RedeemCompleteDraft.h"
#include "client/views/draft/DraftGames.h"

namespace quill {

INJECTABLE(DraftGroupSprite)
INJECTABLE(DrawDraftGroup)

namespace {

constexpr std::size_t MOST_GAMES = 9;
constexpr platform::Point GAMES{216, 25};
constexpr platform::Point FORFEIT{959, 42};

// The middle of the factions, in the blue field at the left.
constexpr platform::Point FACTIONS{102, 68};
constexpr double FACTION_STEP = 80;
constexpr double ROW_STEP = 56;  // where there are two

}  // namespace

void DraftGroupSprite::postConstruct() {
    const auto ground = addImage("draftSetBg_live");
    // Only x is centred here; the row's y still counts from its top edge.
    setPivotX(ground->width() / 2);
    factions_ = addGroup(FACTIONS.x, FACTIONS.y);
    games_ = addPart<DraftGames>(GAMES.x, GAMES.y);
    wins_ = addText({}, 700, 50, {.size = 28, .align = platform::TextAlign::RIGHT, .width = 220});
    // The click reads id_ when it happens, so a row that was given another run forfeits the one it
    // shows now.
    addImageButton(
        "draftModeForfeit", FORFEIT.x, FORFEIT.y, [this] { forfeit_->execute(id_); },
        ClickSounds::NAVIGATE);
}

void DraftGroupSprite::show(const DraftGroup& group) {
    id_ = std::to_string(group.id);
    showGames(group);
    showFactions(group.teams);
}

void DraftGroupSprite::showGames(const DraftGroup& group) {
    // Up to 9 results are drawn one by one. A run of 12 with 10 wins and 2 losses shows the number
    // 10 as text and just its 2 losses as marks.
    const bool isLong = group.gameResults.size() > MOST_GAMES;
    wins_->setVisible(isLong);
    if (!isLong) return games_->setGames(group.gameResults, group.gameResults.size());
    wins_->setText(localeText("draft.winText", {std::to_string(group.getWinCount())}));
    const std::size_t losses = std::min(MOST_GAMES, std::size_t(group.getLossCount()));
    games_->setGames(std::vector<bool>(losses, false), losses);
}

void DraftGroupSprite::showFactions(const std::vector<std::string>& factions) {
    factions_->removeChildren(true);
    const bool isCrowd = factions.size() > 2;
    const double scale = isCrowd ? 0.65 : 1;
    for (std::size_t i = 0; i < factions.size(); ++i) {
        const std::size_t row = i / 2;
        // Two shields stand at x -40 and 40. Three shrink to 0.65 and take two rows: the first two
        // at x -26 and 26, y -28, and the last, alone in its row, at x 0, y 28.
        const std::size_t inRow = std::min<std::size_t>(2, factions.size() - 2 * row);
        const double x = (double(i % 2) - double(inRow - 1) / 2) * FACTION_STEP * scale;
        const double y = isCrowd ? (double(row) - 0.5) * ROW_STEP : 0;
        const auto shield = centre(factions_->addImage("draftMiniTile_" + factions[i], x, y));
        // Multiplies the scale that the image already has, rather than replacing it.
        shield->setScale(shield->scaleX() * scale);
    }
}

std::shared_ptr<DraftGroupSprite> DrawDraftGroup::build(const DraftGroup& group) const {
    auto sprite = injector_->instantiate<DraftGroupSprite>();
    sprite->show(group);
    return sprite;
}

}  // namespace quill
