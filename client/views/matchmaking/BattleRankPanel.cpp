#include "client/views/matchmaking/BattleRankPanel.h"

#include "base/Util.h"
#include "client/controller/DialogPopupController.h"
#include "client/controller/WindowController.h"
#include "client/core/content/LocalizedCMSText.h"
#include "client/core/decks/UserDecksModel.h"
#include "client/core/matchmaking/NewGameSettingsModel.h"
#include "client/core/ranks/RanksModel.h"
#include "client/core/ranks/UserRankModel.h"
#include "client/core/servers/ServerConfigData.h"
#include "client/core/unlocks/UnlocksStrategy.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/ui/Amount.h"
#include "client/views/ranks/DrawRankBadge.h"
#include "client/views/ranks/SeasonPopups.h"
#include "platform/display/Filter.h"

namespace quill {

INJECTABLE(BattleRankPanel)

namespace {

constexpr double WIDTH = 270;
constexpr double NAME_SIZE = 30;
// Seen from the upper end of the badge.
constexpr double BADGE_Y = 100;
constexpr double NAME_Y = 240;
constexpr double POINTS_Y = 304;

}  // namespace

void BattleRankPanel::postConstruct() {
    badge_ = addGroup(0, BADGE_Y);
    name_ = addText({}, -WIDTH / 2, NAME_Y, {.size = NAME_SIZE, .width = WIDTH});
    whyNot_ = addText({}, -WIDTH / 2, NAME_Y, {.color = Letters::BROWN, .width = WIDTH});
    points_ = addPart<Amount>(0, POINTS_Y,
                              Amount::Look{.coin = "rankedStarFilled",
                                           .size = 28,
                                           .coinFirst = true,
                                           .coinHeight = 67,
                                           .gap = 10});
    onTap(*this, [this] { explain(); });
    refresh();
}

std::shared_ptr<UserDeck> BattleRankPanel::deck() const {
    return serverConfig_->isDeckRanks ? decks_->getDeck(settings_->getDeck()) : nullptr;
}

void BattleRankPanel::refresh() {
    for (const std::shared_ptr<platform::DisplayObject>& part :
         {std::shared_ptr<platform::DisplayObject>(name_), {whyNot_}, {points_}}) {
        part->setVisible(false);
    }
    const auto own = deck();
    if (serverConfig_->isDeckRanks && !own) return showWhyNot(localeText("ui.rank.cannotRank"));
    if (!unlocks_->isRankedModeUnlocked()) {
        return showWhyNot(
            localeText("ranked.requiresLevel", {std::to_string(serverConfig_->rankingLevel)}));
    }
    if (!own) return showRank(rank_->getRank(), rank_->getPoints());
    if (own->isPlacementsComplete) return showRank(own->rank, own->stars);
    showBadge(0);
    name_->setVisible(true);
    name_->setText(localeText("ui.rank.placementText", {std::to_string(own->placementMatchCount),
                                                        std::to_string(own->placementRequired)}));
}

void BattleRankPanel::showWhyNot(const std::string& text) {
    showBadge(PALE);
    whyNot_->setVisible(true);
    whyNot_->setText(text);
}

void BattleRankPanel::showRank(std::int32_t rank, std::int32_t points) {
    // A rank that the ladder lacks keeps the last badge.
    if (rank == 0 || ranks_->getRank(rank, version_)) showBadge(rank);
    name_->setVisible(true);
    writeToFit(*name_, contentTexts_->getAndParse("rank." + std::to_string(rank), version_), WIDTH,
               NAME_SIZE);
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
    const auto own = deck();
    const auto explain = [this](const char* key, const std::vector<std::string>& values = {}) {
        dialogs_->basicWithTitle(localeText("explain.ranks.title"), localeText(key, values));
    };
    if (!unlocks_->isRankedModeUnlocked()) {
        explain("explain.ranks.unlock", {std::to_string(serverConfig_->rankingLevel)});
    } else if (own && !own->isPlacementsComplete) {
        explain("explain.ranks.placement", {std::to_string(own->placementRequired)});
    } else {
        explain("explain.ranks");
    }
}

}  // namespace quill
