#include <algorithm>
#include <vector>

#include "client/controller/DialogPopupController.h"
#include "client/core/achievements/AchievementProgress.h"
#include "client/core/analytics/AnalyticsController.h"
#include "client/core/content/LocalizedCMSText.h"
#include "client/framework/config/PlatformConstants.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/ui/Group.h"
#include "client/views/cards/CardPool.h"
#include "client/views/cards/DrawCard.h"
#include "client/views/cards/HeldCard.h"
#include "client/views/castles/CastleFigure.h"
#include "client/views/factions/DrawFactionTile.h"
#include "client/views/packs/DrawPack.h"
#include "client/views/popups/SpecialPopupView.h"
#include "rules/play/tutorial/NuxModel.h"
#include "wire/messages/Rewards.h"

namespace quill {

/// A present before a golden sun, above a ribbon around the whole screen. It is opened with the
/// server's message, as "reward", and perhaps a "reason".
class RewardSplash : public SpecialPopupView {
protected:
    struct Look {
        const char* title;  // a key
        const char* sound = SoundKey::PRESENT;
        bool isSting = false;
    };
    explicit RewardSplash(const Look& look) : look_(look) {}

    void init() override;
    void compose() override;
    /// Adds the present around the middle of the sun.
    virtual void addReward(Group& sun) = 0;
    template <class Gift>
    Gift reward() const {
        return wire::read<Gift>(externalData()->get<Received>("reward"));
    }

    std::shared_ptr<platform::Text> continue_;

private:
    void addTitle(Group& content);

    Inject<PlatformConstants> platform_;
    const Look look_;
};

class EarnCastlePopup : public RewardSplash {
public:
    EarnCastlePopup() : RewardSplash({"getCastle.title"}) {}

protected:
    void init() override;
    void addReward(Group& sun) override;

private:
    Inject<LocalizedCMSText> texts_;
};

/// It is opened with the faction's name, as "teamName".
class FactionUnlockedPopupView : public RewardSplash {
public:
    FactionUnlockedPopupView() : RewardSplash({"factionUnlock.title", SoundKey::RANK_UP, true}) {}

protected:
    void init() override;
    void addReward(Group& sun) override;

private:
    Inject<DrawFactionTile> tiles_;
};

class NewCardsQuickView : public RewardSplash {
public:
    NewCardsQuickView() : RewardSplash({"openPacks.newCards"}) {}

protected:
    void addReward(Group& sun) override;
    void loaded() override;

private:
    void pulse();

    Inject<AchievementProgress> achievements_;
    Inject<CardPool> pool_;
    std::vector<HeldCard> cards_;
};

class NewPackQuickView : public RewardSplash {
public:
    NewPackQuickView() : RewardSplash({"popup.newPack"}) {}

protected:
    void init() override;
    void onContent() override;
    void addReward(Group& sun) override;
    void loaded() override;

private:
    Inject<AnalyticsController> analytics_;
    Inject<DrawPack> packs_;
    Inject<NuxModel> lessons_;
};

INJECTABLE(EarnCastlePopup)
INJECTABLE(FactionUnlockedPopupView)
INJECTABLE(NewCardsQuickView)
INJECTABLE(NewPackQuickView)

namespace {

using platform::SCALE_X;
using platform::SCALE_Y;

constexpr const char* BANNER = "background/qm_reward_splash_banner_full.png";
constexpr double SUN_Y = -58;
constexpr double CONTINUE_Y = 260;

}  // namespace

void RewardSplash::init() {
    requireCms();
    preloadImage(BANNER);
}

void RewardSplash::compose() {
    fadeIn(Fades::STANDARD);
    addBlurShroud();
    const auto content = addGroup();
    centre(content->addPicture(BANNER));
    addTitle(*content);
    continue_ =
        content->addLabel(localeText(platform_->tapToContinueKey()), 0, CONTINUE_Y, {.size = 28});
    const auto sun = content->addGroup(0, SUN_Y);
    addReward(*sun);
    look_.isSting ? sound_->playSting(look_.sound) : sound_->playSound(look_.sound);
    rewardPopIn(content);
    closeOnLaterTap();
}

/// What it is for stands on the ribbon, too: below it are other letters.
void RewardSplash::addTitle(Group& content) {
    const std::string title = localeText(look_.title);
    const std::string reason = externalData()->text("reason");
    if (reason.empty()) {
        content.addLabel(title, 0, 199, {.size = 54});
        return;
    }
    content.addLabel(title, 0, 187, {.size = 42});
    content.addLabel(reason, 0, 222, {.size = 22});
}

void EarnCastlePopup::init() {
    RewardSplash::init();
    preloadSheet("ui-collection");
}

void EarnCastlePopup::addReward(Group& sun) {
    constexpr double GROUND_Y = 134;
    constexpr double FOOT_Y = GROUND_Y + 20;
    constexpr double NAME_Y = 192;
    constexpr double SCALE = 1.8;
    const std::string castle = reward<wire::CastleGift>().castle;
    const auto ground = sun.addImage("newCastleBg", 0, GROUND_Y);
    ground->setX(-ground->width() / 2);
    const auto figure = sun.addPart<CastleFigure>(0, FOOT_Y - Figure::FOOT * SCALE);
    figure->setScale(SCALE);
    figure->showCastle(castle);
    sun.addLabel(texts_->getAndParse("_castle." + castle, cmsVersion()), 0, NAME_Y,
                 {.widest = 0.85 * ground->width()});
}

void FactionUnlockedPopupView::init() {
    RewardSplash::init();
    preloadSheet("ui-factionTiles");
}

void FactionUnlockedPopupView::addReward(Group& sun) {
    sun.add(tiles_->createLarge(externalData()->text("teamName")));
}

void NewCardsQuickView::addReward(Group& sun) {
    constexpr double SCALE = 0.9;
    constexpr platform::Point CORNER{-160, 213};  // about which they are fanned out
    constexpr platform::Point MIDDLE{160, -190};  // of a card, from there
    constexpr double STEP = 0.12;                 // radians
    constexpr double WIDEST = 0.24;               // or corners would leave the screen
    const auto names = reward<wire::CardsGift>().cards;
    const double step = std::min(STEP, WIDEST / std::max<double>(1, double(names.size()) - 1));
    for (std::size_t i = names.size(); i-- > 0;) {
        HeldCard card(pool_->request(names[i], {}, {.baseCard = true}, cmsVersion()));
        card->setContainerScale(SCALE);
        const auto leaf = sun.addGroup(CORNER.x, CORNER.y);
        leaf->add(card.get(), MIDDLE.x, MIDDLE.y);
        leaf->setRotation(-step * double(i));
        cards_.push_back(std::move(card));
    }
}

void NewCardsQuickView::loaded() {
    for (const std::string& card : reward<wire::CardsGift>().cards) {
        achievements_->cardAcquired(card, cmsVersion());
    }
    after(5, &NewCardsQuickView::pulse);
}

void NewCardsQuickView::pulse() {
    constexpr double LARGE = 1.3;
    continue_->setScale(1);
    tweener_->to(continue_, 0.5, {{SCALE_X, LARGE}, {SCALE_Y, LARGE}}, {.legs = 4});
    after(4, &NewCardsQuickView::pulse);
}

void NewPackQuickView::init() {
    RewardSplash::init();
    lessons_->complete("LoadNewPack");
}

void NewPackQuickView::onContent() {
    preloadIfThere(packs_->pictureOf(reward<wire::PackGift>().packName, cmsVersion()));
}

void NewPackQuickView::addReward(Group& sun) {
    constexpr double RISE = 30;
    lessons_->complete("LoadPackImages");
    const auto pack = reward<wire::PackGift>();
    const std::int32_t price = pack.openPrice;
    const std::string& currency = pack.openPriceCurrency;
    const auto tile = packs_->buildFromName(pack.packName, pack.count, false, cmsVersion(), 1);
    tile->setTouchable(false);
    sun.add(tile, 0, price == 0 ? 0 : -RISE);
    centre(tile);
    if (price == 0) return;
    analytics_->track("LockedPackReceived",
                      {{"packName", pack.packName}, {"price", price}, {"currency", currency}});
    packs_->showLocked(*tile, price, currency);
    after(1, [this] { dialogs_->basic(localeText("lockedPack.find")); });
}

void NewPackQuickView::loaded() { lessons_->complete("DisplayNewPack"); }

}  // namespace quill
