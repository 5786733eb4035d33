/*
 * Handles rewards of the kind "cards": once the latest content version is known, it updates the
 * collection and then shows the cards.
 */
#include "client/core/collection/CardRewards.h"

#include "client/core/collection/UserCardsModel.h"
#include "client/core/content/CMSSwitcher.h"
#include "client/core/rewards/RewardPopupControllers.h"
#include "client/core/rewards/ShowRewardsFromServer.h"

namespace quill {

INJECTABLE(CardRewards)

void CardRewards::postConstruct() { rewards_->add("cards", this, &CardRewards::onCards); }

void CardRewards::onCards(const Received& reward) {
    // The reward is captured by value because the callback may run after the reference has ended.
    content_->loadLatestCmsAvailable(life_.guard([this, reward](const std::string& version) {
        cards_->updateCards(reward, version);
        newCards_->showCards(reward);
    }));
}

}  // namespace quill
