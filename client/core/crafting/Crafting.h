#pragma once

#include <cstdint>
#include <string>

#include "client/controller/BusDispatcher.h"
#include "client/controller/DataMap.h"

namespace quill {

class AchievementProgress;
class AnalyticsController;
class AskForChange;
class CraftingRules;
class DialogPopupController;
class GetAnyItemPrice;
class NewCardsModel;
class ServerConfigData;
class ShowNotEnoughCP;
class SoundSystem;
class UserCardsModel;
class UserCurrencyModel;
class UserDecksModel;
class UserShardsModel;
class WindowController;

/// Lets players write single cards for card points, or for shards where the server uses those, and
/// scrape them off again. Both ask the player first, or say why it can't be.
class Crafting : public BusDispatcher {
public:
    void postConstruct();

    void craft(const std::string& card, const std::string& version);
    void disenchant(const std::string& card, const std::string& version);

private:
    /// A card in a version of the content.
    struct Subject {
        std::string card;
        std::string version;
    };
    void onCannotPay(const Subject& subject, std::int32_t price);
    /// The names of the decks in which every copy of the card is.
    std::string decksThatNeedAll(const std::string& card) const;
    void start(Chain<> request);
    Chain<> askToCraft(Subject subject, std::int32_t price, bool useSilverExchange);
    Chain<> askToDisenchant(Subject subject, std::int32_t price);

    Inject<AchievementProgress> achievements_;
    Inject<AnalyticsController> analytics_;
    Inject<AskForChange> server_;
    Inject<CraftingRules> rules_;
    Inject<DialogPopupController> dialogs_;
    Inject<GetAnyItemPrice> prices_;
    Inject<NewCardsModel> newCards_;
    Inject<ServerConfigData> config_;
    Inject<ShowNotEnoughCP> shortage_;
    Inject<SoundSystem> sound_;
    Inject<UserCardsModel> cards_;
    Inject<UserCurrencyModel> points_;
    Inject<UserDecksModel> decks_;
    Inject<UserShardsModel> shards_;
    Inject<WindowController> windows_;
};

}  // namespace quill
