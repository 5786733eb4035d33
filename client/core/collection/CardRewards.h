#pragma once

#include "base/BusListener.h"

namespace quill {

class CMSSwitcher;
class NewCardsViewController;
class Received;
class ShowRewardsFromServer;
class UserCardsModel;

/// Shows the player which cards the server gives them.
class CardRewards : public BusListener {
public:
    void postConstruct();

private:
    void onCards(const Received& reward);

    Inject<CMSSwitcher> content_;
    Inject<NewCardsViewController> newCards_;
    Inject<ShowRewardsFromServer> rewards_;
    Inject<UserCardsModel> cards_;
};

}  // namespace quill
