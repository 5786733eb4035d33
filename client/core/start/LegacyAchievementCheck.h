#pragma once

#include <string>

#include "base/BusListener.h"

namespace quill {

class CMSSwitcher;
class Config;
class ILocalStorage;
class SpellModel;
class StoreDataLoader;
class User;
class UserCardsModel;
class UserFactionsModel;

/// Counts once for each account what its collection had achieved before anybody counted.
class LegacyAchievementCheck : public BusListener {
public:
    void postConstruct();
    void execute();

private:
    std::string key();
    void onContent();
    void forget();

    Inject<CMSSwitcher> content_;
    Inject<Config> config_;
    Inject<ILocalStorage> storage_;
    Inject<SpellModel> cards_;
    Inject<StoreDataLoader> store_;
    Inject<User> user_;
    Inject<UserCardsModel> owned_;
    Inject<UserFactionsModel> factions_;
    bool isProcessed_ = false;
    std::string version_;  // of the content
};

}  // namespace quill
