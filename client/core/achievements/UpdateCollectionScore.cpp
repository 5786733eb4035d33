#include "client/core/achievements/UpdateCollectionScore.h"

#include <algorithm>

#include "client/core/achievements/AchievementEvents.h"
#include "client/core/cards/CardModel.h"
#include "client/core/collection/CardsEvent.h"
#include "client/core/collection/DeckCopyLimitStrategy.h"
#include "client/core/collection/UserCardsModel.h"
#include "client/core/content/CMSSwitcher.h"
#include "economy/Card.h"
#include "rules/state/cards/GetCardInfo.h"

namespace quill {

INJECTABLE(UpdateCollectionScore)

void UpdateCollectionScore::postConstruct() {
    listen(CardsEvent::CARDS_UPDATED, &UpdateCollectionScore::onCardsUpdated);
}

void UpdateCollectionScore::onCardsUpdated() {
    content_->loadLatestCmsAvailable(life_.guard([this](const std::string& version) {
        send(AchievementEvents::SEND_SCORE, {LEADERBOARD, getCollectionScore(version)});
    }));
}

std::int32_t UpdateCollectionScore::getCollectionScore(const std::string& version) const {
    std::int32_t score = 0;
    for (const UserCard& card : cards_->getListWithoutCopy()) {
        const Card* row = rows_->get(card.name, version);
        if (!row) continue;
        const std::int32_t price = GetCardInfo::isShinyFromName(card.name)
                                       ? row->shard_buy_price_foil
                                       : row->shard_buy_price;
        score += std::min(card.quantity, limits_->getForCrafting()) * price;
    }
    return score;
}

}  // namespace quill
