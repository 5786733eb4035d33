/*
 * Two popups share one page: the badge of a rank, its name, a headline and the player's stars.
 * RankPopup builds it in composeRank and can exchange the rank later with setRank.
 * RankIncreasePopup compares the rank before and after a match and, on a rise, runs a chain of
 * timers from begin through flash and land to finish, which lets the player close it.
 * NewSeasonRankPopup shows its rank at once and can be closed straight away.
 */
#include "base/Received.h"
#include "client/core/content/LocalizedCMSText.h"
#include "client/core/ranks/RanksModel.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/ui/Amount.h"
#include "client/ui/Brightness.h"
#include "client/ui/Group.h"
#include "client/views/popups/SpecialPopupView.h"
#include "client/views/ranks/DrawRankBadge.h"
#include "wire/messages/Rewards.h"

namespace quill {

/// A rank: its badge on violet enamel, its name on the ribbon, and the player's stars below.
class RankPopup : public SpecialPopupView {
protected:
    void init() override;
    /// All that is added later springs up with it.
    void composeRank(std::int32_t rank, std::int32_t points);
    void setRank(std::int32_t rank);
    void setHeadline(const std::string& text);
    void appear();

    std::shared_ptr<Group> page_;
    // A holder that stays while setRank exchanges the badge inside. The tweens work on the holder,
    // so its scale, alpha and brightness pass on to the next badge.
    std::shared_ptr<Group> badge_;
    std::shared_ptr<platform::Text> headline_;

private:
    Inject<DrawRankBadge> badges_;
    Inject<LocalizedCMSText> texts_;
    Inject<RanksModel> ranks_;
    std::shared_ptr<platform::Text> name_;
};

/// A ranked match has moved the player to another rank. It is opened with the server's record, as
/// "ranked".
class RankIncreasePopup : public RankPopup {
protected:
    void compose() override;

private:
    void begin();
    void flash();
    void land();
    void finish();

    // 0 means that there was no rank before.
    std::int32_t before_ = 0;
    std::int32_t now_ = 0;
};

/// Where the player begins a new season. It is opened with the server's reward, as "reward".
class NewSeasonRankPopup : public RankPopup {
protected:
    void compose() override;
};

INJECTABLE(RankIncreasePopup)
INJECTABLE(NewSeasonRankPopup)

using platform::Ease;

namespace {

// From the middle of the screen.
constexpr double HEADLINE_Y = -222;
constexpr double BADGE_Y = -62;
constexpr double NAME_Y = 118;
constexpr double POINTS_Y = 208;
constexpr double RIBBON = 590;

}  // namespace

void RankPopup::init() {
    preloadBackground("background/qm_ranked_end_match_popup.png");
    preloadSheet("ui-rankedresults");
    requireCms();
}

void RankPopup::composeRank(std::int32_t rank, std::int32_t points) {
    SpecialPopupView::compose();
    // The background moves into the group as well, so that appear can scale the whole page by
    // tweening one object.
    page_ = addGroup();
    page_->add(background_);
    headline_ = page_->addLabel({}, 0, HEADLINE_Y, {.size = 36});
    badge_ = page_->addGroup(0, BADGE_Y);
    name_ = page_->addLabel({}, 0, NAME_Y, {.size = 48, .widest = RIBBON});
    page_
        ->addPart<Amount>(0, POINTS_Y,
                          {.coin = "rankedStarFilled",
                           .size = 36,
                           .coinFirst = true,
                           .coinHeight = 58,
                           .gap = 10})
        ->setNumber(points);
    // Needs badge_ and name_, so it comes after both are made.
    setRank(rank);
}

void RankPopup::setRank(std::int32_t rank) {
    badge_->removeChildren(true);
    badge_->add(badges_->createBadge(rank, cmsVersion()));
    const Rank* row = ranks_->getRank(rank, cmsVersion());
    // A rank without a row for this content version gets an empty name, which also clears the one
    // before.
    name_->setText(row ? texts_->getAndParse("rank." + row->name, cmsVersion()) : "");
}

void RankPopup::setHeadline(const std::string& text) { headline_->setText(text); }

void RankPopup::appear() {
    constexpr double APPEARING = 0.3;  // seconds
    tweener_->from(page_, APPEARING, {{platform::SCALE_X, 0.01}, {platform::SCALE_Y, 0.01}});
}

// ---- After a match ----

void RankIncreasePopup::compose() {
    const auto ranked = wire::read<wire::RankedResults>(externalData()->get<Received>("ranked"));
    before_ = ranked.prevBadgeLevel.value_or(0);
    now_ = ranked.newBadgeLevel.value_or(0);
    // From 7 to 8 the page opens with 7, and land brings 8 and the headline. From 0 to 5 it opens
    // with 5 as earned, from 8 to 7 with 7 as lost; both have their headline from the start.
    const bool isRising = before_ > 0 && now_ > before_;
    composeRank(isRising ? before_ : now_, ranked.scoreUpdate.value_or(0));
    // Taps beside the page must not close it while the badge is still changing; finish allows
    // closing later.
    ignoreShroud();
    if (!isRising) {
        setHeadline(localeText(before_ == 0 ? "badgeLevel.rankEarned" : "badgeLevel.rankLost",
                               {std::to_string(now_)}));
    }
    sound_->playSound(SoundKey::WINDOW_APPEAR);
    appear();
    after(0.5, &RankIncreasePopup::begin);
}

// Runs half a second after the page appears. Without a rise it goes straight to finish, so the
// page can be closed after 1 second. A rise takes longer: flash at 1.5, land at 1.95, finish at
// 2.15, and closing from 2.65 on.
void RankIncreasePopup::begin() {
    if (before_ == 0) sound_->playSting(SoundKey::RANK_UP);
    if (before_ == 0 || now_ <= before_) return finish();
    // The old badge glows until it bursts.
    sound_->playSound(SoundKey::GAIN_RANK);
    tweener_->to(badge_, 1, {{BRIGHTNESS, 1}}, {.ease = Ease::CIRCULAR_OUT});
    after(1, &RankIncreasePopup::flash);
}

void RankIncreasePopup::flash() {
    constexpr double BURST = 0.15;
    constexpr double LARGE = 2.5;
    tweener_->to(badge_, BURST,
                 {{platform::SCALE_X, LARGE}, {platform::SCALE_Y, LARGE}, {platform::ALPHA, 0}},
                 {.ease = Ease::LINEAR});
    // The badge is gone after 0.15 seconds, and its place stays empty for another 0.3.
    after(BURST + 0.3, &RankIncreasePopup::land);
}

/// The new one falls into its place.
void RankIncreasePopup::land() {
    constexpr double HIGH = 5;
    constexpr double FALL = 0.2;
    setRank(now_);
    setHeadline(localeText("badgeLevel.rankUp", {std::to_string(now_)}));
    // flash has left the holder at 2.5 times its size and invisible, and begin has left it bright.
    // All three are reset before the tweens below, because a tween with from ends at the values it
    // finds.
    setBrightness(*badge_, 0);
    badge_->setScale(1);
    badge_->setAlpha(1);
    // Shorter than the fall of 0.2 seconds, so the badge is fully visible before it lands.
    tweener_->from(badge_, 0.12, {{platform::ALPHA, 0}});
    tweener_->from(badge_, FALL, {{platform::SCALE_X, HIGH}, {platform::SCALE_Y, HIGH}},
                   {.ease = Ease::QUAD_IN});
    // Sounds 0.55 seconds after land began, shortly before closing becomes possible at 0.7.
    after(FALL + 0.35, [this] { sound_->playSting(SoundKey::RANK_UP); });
    after(FALL, &RankIncreasePopup::finish);
}

void RankIncreasePopup::finish() {
    after(0.5, [this] { closeOnTap(); });
}

// ---- After a season ----

void NewSeasonRankPopup::compose() {
    const auto place = wire::read<wire::SeasonEnded>(externalData()->get<Received>("reward"));
    // Creates the headline, so it has to come before setHeadline.
    composeRank(place.badgeLevel, place.scoreUpdate);
    setHeadline(localeText("seasonReset.yourNewRankIs"));
    sound_->playSting(SoundKey::FABLED_CARDS);
    appear();
    closeOnTap();
}

}  // namespace quill
