#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "base/BusListener.h"
#include "platform/data/JsonFwd.h"

namespace platform {
class Clock;
class NativeStage;
}  // namespace platform

namespace quill {

class Amplitude;
class ClientId;
class ILocalStorage;
class IsPayingUserModel;
struct PlayerFacts;

/// Where every module reports what players do. Without an address in the settings, and for some
/// accounts and builds, nothing is sent.
class AnalyticsController : public BusListener {
public:
    void postConstruct();

    void track(const std::string& name);
    void track(const std::string& name, const json::object& properties);

    void startMatch(const std::string& gameType, bool isRanked, bool isSealed);
    /// Only for accounts that have paid.
    void trackBPSpend(const std::string& type, const std::string& storeItemName,
                      const std::string& cardName, const std::string& campaignName,
                      std::int32_t amount, bool wasCPExchange);
    void trackDraftBegin(const json::object& properties);
    void trackCrafting(const std::string& cardName, std::int32_t price);
    void trackDisenchant(const std::string& cardName, std::int32_t price);
    void silverExchangeShown(const std::string& type, const std::string& item);
    void cpSilverExchangeAccepted(const std::string& type, const std::string& item);

private:
    void scheduleSessionStart();
    void startSession();
    void onNewInstallation();
    void whenStorageIsReady(std::function<void()> sending);
    void onStorageReady();

    Inject<Amplitude> service_;
    Inject<ClientId> clientId_;
    Inject<ILocalStorage> storage_;
    Inject<IsPayingUserModel> isPaying_;
    Inject<PlayerFacts> player_;
    Inject<platform::Clock> clock_;
    Inject<platform::NativeStage> stage_;
    std::optional<double> sessionStart_;  // seconds since the application started
    std::vector<std::function<void()>> waiting_;
};

}  // namespace quill
