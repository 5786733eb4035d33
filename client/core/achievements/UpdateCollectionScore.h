#pragma once

#include <cstdint>
#include <string>

#include "base/BusListener.h"

namespace quill {

class CMSSwitcher;
class CardModel;
class DeckCopyLimitStrategy;
class UserCardsModel;

/// What all cards of the player together would cost to write, for the leaderboards of platforms
/// that have some.
class UpdateCollectionScore : public BusListener {
public:
    static constexpr const char* LEADERBOARD = "collection";

    void postConstruct();
    std::int32_t getCollectionScore(const std::string& version) const;

private:
    void onCardsUpdated();

    Inject<CMSSwitcher> content_;
    Inject<CardModel> rows_;
    Inject<DeckCopyLimitStrategy> limits_;
    Inject<UserCardsModel> cards_;
};

}  // namespace quill
