#include "client/views/ranks/SeasonPopups.h"

#include "base/Received.h"
#include "client/core/content/LocalizedCMSText.h"
#include "client/core/ranks/RanksModel.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/ui/Group.h"
#include "client/views/cards/CardPool.h"
#include "client/views/cards/DrawCard.h"
#include "client/views/ranks/DrawRankBadge.h"

namespace quill {

INJECTABLE(EndOfSeasonPopupViewV2)
INJECTABLE(EndOfSeasonPopupViewV3)
INJECTABLE(EndOfSeasonDeckRanks)
INJECTABLE(RankedDetailPopup)

void EndOfSeasonPopup::init() {
    preloadBackground("background/qm_startofseason_popup.png");
    preloadSheet("ui-rankedresults");
    requireCms();
}

void EndOfSeasonPopup::compose() {
    SpecialPopupView::compose();
    addLabel(localeText("pointsReset.title"), 0, -254, {.size = titleSize_});
    addNews(externalData()->get<Received>("reward"));
    sound_->playSting(SoundKey::FABLED_CARDS);
    popIn();
    closeOnLaterTap();
}

void EndOfSeasonPopup::addWords(const std::string& text) {
    addLabel(text, 0, -40, {.size = 24, .width = 400});
}

void EndOfSeasonPopupViewV2::addNews(const Received&) {
    addWords(texts_->getAndParse("pointsReset.body", cmsVersion()));
}

void EndOfSeasonPopupViewV3::addNews(const Received& reward) {
    const std::string season = localeText("newSeason." + reward.text("seasonName"));
    addWords(localeText("seasonReset.body", {season}));
}

void EndOfSeasonDeckRanks::addNews(const Received& reward) {
    addLabel(localeText("pointsReset.bestRankTitle"), 0, -174, {.size = 25});
    add(badges_->createBadge(reward.whole("bestRank"), cmsVersion()), 0, -28);
}

void RankedDetailPopup::init() {
    preloadBackground("background/qm_rank_popup.png");
    preloadSheet("ui-rankedresults");
    requireCms();
}

void RankedDetailPopup::compose() {
    constexpr double SCALE = 0.77;
    const auto reward = ranks_->findKeyReward(cmsVersion());
    if (!reward) return close();
    SpecialPopupView::compose();
    addLabel(localeText("rankDetail.title"), 0, -236, {.size = 36});
    addLabel(texts_->getAndParse("rankDetail.body", cmsVersion()), 0, -179,
             {.size = 24, .width = 660});
    add(badges_->createBadge(reward->rank, cmsVersion()), -199, 50);
    card_ = HeldCard(pool_->request(reward->card, {}, {}, cmsVersion()));
    card_->setContainerScale(SCALE);
    add(card_.get(), 199, 66);
    closeOnTap();
}

}  // namespace quill
