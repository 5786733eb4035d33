/*
 * These popups tell the player that a season is over, or explain the rank reward worth climbing
 * for. The season ones share one course: EndOfSeasonPopup::compose puts up the page and title,
 * hands the server's reward to addNews, which each subclass fills in its own way, then plays the
 * sound and pops in. RankedDetailPopup stands apart, as it reads no external data but asks
 * RanksModel for the reward. Both init methods ask for the pictures and the CMS that compose then
 * relies on.
 */
#include "base/Received.h"
#include "client/core/content/LocalizedCMSText.h"
#include "client/core/ranks/RanksModel.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/ui/Group.h"
#include "client/views/cards/CardPool.h"
#include "client/views/cards/DrawCard.h"
#include "client/views/cards/HeldCard.h"
#include "client/views/popups/SpecialPopupView.h"
#include "client/views/ranks/DrawRankBadge.h"

namespace quill {

/// A season is over, and all snails stand at the starting line again. It is opened with the
/// server's reward, as "reward".
class EndOfSeasonPopup : public SpecialPopupView {
protected:
    // A subclass whose title needs another size passes it here for compose to use, as
    // EndOfSeasonDeckRanks does with 40.
    explicit EndOfSeasonPopup(double titleSize = 30) : titleSize_(titleSize) {}

    void init() override;
    void compose() override;
    // compose calls this once, after the title and before popIn, so whatever it adds is already on
    // the page when that comes into sight.
    virtual void addNews(const Received& reward) = 0;
    /// Words in the middle of the page.
    void addWords(const std::string& text);

private:
    const double titleSize_;
};

class EndOfSeasonPopupViewV2 : public EndOfSeasonPopup {
protected:
    void addNews(const Received& reward) override;

private:
    Inject<LocalizedCMSText> texts_;
};

/// Names the new season.
class EndOfSeasonPopupViewV3 : public EndOfSeasonPopup {
protected:
    void addNews(const Received& reward) override;
};

/// Where each deck has a rank of its own: the best of them.
class EndOfSeasonDeckRanks : public EndOfSeasonPopup {
public:
    EndOfSeasonDeckRanks() : EndOfSeasonPopup(40) {}

protected:
    void addNews(const Received& reward) override;

private:
    Inject<DrawRankBadge> badges_;
};

/// How the ladder works, and the card for which one climbs it.
class RankedDetailPopup : public SpecialPopupView {
protected:
    void init() override;
    void compose() override;

private:
    Inject<CardPool> pool_;
    Inject<DrawRankBadge> badges_;
    Inject<LocalizedCMSText> texts_;
    Inject<RanksModel> ranks_;
    HeldCard card_;
};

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
    // The record names the season by a key, not by words: a seasonName of "x" is looked up as
    // "newSeason.x", and the text found is then put into seasonReset.body.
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
    // Without a reward there is neither rank nor card to show, so the popup closes before anything
    // is composed, and reward can be dereferenced below.
    if (!reward) return close();
    SpecialPopupView::compose();
    addLabel(localeText("rankDetail.title"), 0, -236, {.size = 36});
    addLabel(texts_->getAndParse("rankDetail.body", cmsVersion()), 0, -179,
             {.size = 24, .width = 660});
    add(badges_->createBadge(reward->rank, cmsVersion()), -199, 50);
    // The holder is kept in the member because the page is given only what card_.get() returns; a
    // local holder would end with this method.
    card_ = HeldCard(pool_->request(reward->card, {}, {}, cmsVersion()));
    card_->setContainerScale(SCALE);
    add(card_.get(), 199, 66);
    closeOnTap();
}

}  // namespace quill
