#pragma once

#include <string>

#include "client/core/store/DailyDealsModel.h"
#include "client/ui/button/Button.h"
#include "client/views/cards/HeldCard.h"

namespace quill {

class CardPool;
class LocalizationRepository;
class SpellModel;
class StoreDataLoader;
class TimerDisplay;
class UserStoreTrackingModel;

/// The card of the day, what it costs, and how long it does.
class DailyDealSprite : public Button {
public:
    using Deal = DailyDealsModel::Deal;

    DailyDealSprite(Deal deal, std::string version)
        : deal_(std::move(deal)), version_(std::move(version)) {}
    void postConstruct();

    const Deal& deal() const { return deal_; }
    void dispose() override;

private:
    void addCard();
    void countDown();
    /// Asks for the next deal, until it is there.
    void renew();

    Inject<CardPool> pool_;
    Inject<DailyDealsModel> deals_;
    Inject<LocalizationRepository> texts_;
    Inject<SpellModel> spells_;
    Inject<StoreDataLoader> loader_;
    Inject<TimerDisplay> times_;
    Inject<platform::Tweener> tweener_;
    Inject<UserStoreTrackingModel> tracking_;

    Deal deal_;
    std::string version_;
    HeldCard card_;
    std::shared_ptr<Group> time_;
};

}  // namespace quill
