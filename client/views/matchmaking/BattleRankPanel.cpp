#include "client/views/matchmaking/BattleRankPanel.h"

#include "base/Util.h"
#include "client/controller/DialogPopupController.h"
#include "client/controller/WindowController.h"
#include "client/core/content/LocalizedCMSText.h"
#include "client/core/ranks/RanksModel.h"
#include "client/core/ranks/UserRankModel.h"
#include "client/core/servers/ServerConfigData.h"
#include "client/core/unlocks/UnlocksStrategy.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/ui/Amount.h"
#include "client/views/ranks/DrawRankBadge.h"
#include "platform/display/Filter.h"

namespace quill {

class RankedDetailPopup;

INJECTABLE(BattleRankPanel)

namespace {

constexpr double WIDTH = 270;
// Seen from the upper end of the badge.
constexpr double BADGE_Y = 100;
constexpr double NAME_Y = 240;
constexpr double POINTS_Y = 304;

}  // namespace

void BattleRankPanel::postConstruct() {
    badge_ = addGroup(0, BADGE_Y);
    name_ = addText({}, -WIDTH / 2, NAME_Y, {.size = 30, .width = WIDTH, .widest = WIDTH});
    whyNot_ = addText({}, -WIDTH / 2, NAME_Y, {.color = Letters::BROWN, .width = WIDTH});
    points_ = addPart<Amount>(
        0, POINTS_Y,
        {.coin = "rankedStarFilled", .size = 28, .coinFirst = true, .coinHeight = 67, .gap = 10});
    onTap(*this, [this] { explain(); });
    show(nullptr);
}

void BattleRankPanel::show(const UserDeck* deck) {
    deck_.reset();
    if (deck && serverConfig_->isDeckRanks && !deck->defaultDeck) deck_ = *deck;
    name_->setText({});
    whyNot_->setText({});
    points_->setVisible(false);
    if (serverConfig_->isDeckRanks && !deck_) return showWhyNot(localeText("ui.rank.cannotRank"));
    if (!unlocks_->isRankedModeUnlocked()) {
        return showWhyNot(
            localeText("ranked.requiresLevel", {std::to_string(serverConfig_->rankingLevel)}));
    }
    if (!deck_) return showRank(rank_->getRank(), rank_->getPoints());
    if (deck_->isPlacementsComplete) return showRank(deck_->rank, deck_->stars);
    showBadge(0);
    name_->setText(localeText("ui.rank.placementText", {std::to_string(deck_->placementMatchCount),
                                                        std::to_string(deck_->placementRequired)}));
}

void BattleRankPanel::showWhyNot(const std::string& text) {
    showBadge(PALE);
    whyNot_->setText(text);
}

void BattleRankPanel::showRank(std::int32_t rank, std::int32_t points) {
    // A rank that the ladder lacks keeps the last badge.
    if (rank == 0 || ranks_->getRank(rank, version_)) showBadge(rank);
    name_->setText(contentTexts_->getAndParse("rank." + std::to_string(rank), version_));
    points_->setVisible(true);
    // The first rank of all costs nothing.
    const Rank* next = ranks_->getRank(std::max(rank + 1, 2), version_);
    points_->setText(next ? localeText("ranked.points", {NumberUtil::commas(points),
                                                         NumberUtil::commas(next->points_required)})
                          : NumberUtil::commas(points));
}

void BattleRankPanel::showBadge(std::int32_t rank) {
    if (std::exchange(shown_, rank) == rank) return;
    badge_->removeChildren(true);
    badge_->add(badges_->createBadge(std::max(rank, 0), version_));
    if (rank != PALE) return badge_->setFilter(nullptr);
    const auto grey = std::make_shared<platform::ColorFilter>();
    grey->adjustSaturation(-1);
    badge_->setFilter(grey);
}

void BattleRankPanel::explain() {
    sound_->playSound(SoundKey::UI_BUTTON);
    if (!serverConfig_->isDeckRanks) {
        windows_->showWindow<RankedDetailPopup>();
        return;
    }
    const auto explain = [this](const char* key, const std::vector<std::string>& values = {}) {
        dialogs_->basicWithTitle(localeText("explain.ranks.title"), localeText(key, values));
    };
    if (!unlocks_->isRankedModeUnlocked()) {
        explain("explain.ranks.unlock", {std::to_string(serverConfig_->rankingLevel)});
    } else if (deck_ && !deck_->isPlacementsComplete) {
        explain("explain.ranks.placement", {std::to_string(deck_->placementRequired)});
    } else {
        explain("explain.ranks");
    }
}

}  // namespace quill
