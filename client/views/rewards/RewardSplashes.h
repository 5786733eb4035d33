#pragma once

#include <vector>

#include "client/framework/sound/SoundKey.h"
#include "client/views/cards/HeldCard.h"
#include "client/views/popups/SpecialPopupView.h"
#include "wire/messages/Rewards.h"

namespace quill {

class AchievementProgress;
class AnalyticsController;
class CardPool;
class DrawFactionTile;
class DrawPack;
class LocalizedCMSText;
class NuxModel;
class PlatformConstants;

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

}  // namespace quill
