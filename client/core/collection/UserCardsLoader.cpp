#include "client/core/collection/UserCardsLoader.h"

#include <utility>

#include "client/core/collection/CardsEvent.h"
#include "client/core/collection/UserCardsModel.h"
#include "platform/data/Json.h"

namespace quill {

INJECTABLE(UserCardsLoader)

void UserCardsLoader::postConstruct() {
    BelongingsLoader::postConstruct();
    listen(CardsEvent::CARDS_UPDATED, &UserCardsLoader::outdate);
}

void UserCardsLoader::reload(const std::string& version) {
    version_ = version;
    BelongingsLoader::reload();
}

void UserCardsLoader::take(const json::value& reply) {
    const std::string asked = std::exchange(version_, {});
    cards_->loadCards(platform::member(reply, "cards"), asked.empty() ? cards_->version() : asked);
}

}  // namespace quill
