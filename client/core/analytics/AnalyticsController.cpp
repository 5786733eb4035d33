#include "client/core/analytics/AnalyticsController.h"

#include "client/core/analytics/Amplitude.h"
#include "client/core/analytics/IsPayingUserModel.h"
#include "client/core/analytics/PlayerFacts.h"
#include "client/framework/identity/ClientId.h"
#include "client/framework/storage/ILocalStorage.h"
#include "platform/app/NativeStage.h"
#include "platform/data/Json.h"
#include "platform/tween/Clock.h"
#include "rules/play/tutorial/NuxModel.h"

namespace quill {

INJECTABLE(AnalyticsController)

namespace {

constexpr double A_MOMENT = 1;            // seconds
constexpr double SHORTEST_SESSION = 300;  // seconds

}  // namespace

void AnalyticsController::postConstruct() {
    listen(StorageEvent::STORAGE_READY, &AnalyticsController::onStorageReady);
    clientId_->setOnNewGuidCreated(life_.guard([this] { onNewInstallation(); }));
    if (!service_->isWanted()) return;
    scheduleSessionStart();
    stage_->listen(platform::StageEvent::ACTIVATED, life_, this,
                   &AnalyticsController::scheduleSessionStart);
}

void AnalyticsController::scheduleSessionStart() {
    after(A_MOMENT, &AnalyticsController::startSession);
}

void AnalyticsController::startSession() {
    const double now = clock_->seconds();
    if (sessionStart_ && now - *sessionStart_ <= SHORTEST_SESSION) return;
    sessionStart_ = now;
    if (!service_->isWanted()) return;
    whenStorageIsReady([this] { service_->sessionStart(clientId_->getId()); });
}

void AnalyticsController::onNewInstallation() {
    if (!storage_->has(NuxModel::REPO, NuxModel::FIRST_MATCH)) track("New_Install_v2");
}

void AnalyticsController::track(const std::string& name) { track(name, {}); }

void AnalyticsController::track(const std::string& name, const json::object& properties) {
    if (!service_->isWanted()) return;
    whenStorageIsReady([=, this] { service_->send(name, properties, clientId_->getId()); });
}

// Before, the client has no identity, and the player none of the properties that are sent along.
void AnalyticsController::whenStorageIsReady(std::function<void()> sending) {
    if (storage_->isReady()) return sending();
    waiting_.push_back(std::move(sending));
}

void AnalyticsController::onStorageReady() {
    if (!storage_->isReady()) return;
    for (const auto& sending : std::exchange(waiting_, {})) sending();
}

void AnalyticsController::startMatch(const std::string& gameType, bool isRanked, bool isSealed) {
    track("Start_Match_v2", {{"gameType", gameType},
                             {"isRanked", isRanked},
                             {"isSealed", isSealed},
                             {"stars", player_->getStars()}});
}

void AnalyticsController::trackBPSpend(const std::string& type, const std::string& storeItemName,
                                       const std::string& cardName, const std::string& campaignName,
                                       std::int32_t amount, bool wasCPExchange) {
    if (!isPaying_->isPaying()) return;
    track("HC_Spend_Client", {{"storeItemName", storeItemName},
                              {"campaignName", campaignName},
                              {"cardName", cardName},
                              {"type", type},
                              {"amount", amount},
                              {"wasCPExchange", wasCPExchange}});
}

void AnalyticsController::trackDraftBegin(const json::object& properties) {
    track("Draft_Begin", properties);
}

void AnalyticsController::trackCrafting(const std::string& cardName, std::int32_t price) {
    track("Craft_Card", {{"cardName", cardName}, {"price", price}});
}

void AnalyticsController::trackDisenchant(const std::string& cardName, std::int32_t price) {
    track("Disenchant_Card", {{"cardName", cardName}, {"price", price}});
}

void AnalyticsController::silverExchangeShown(const std::string& type, const std::string& item) {
    track("Silver_Exchange_Shown", {{"type", type}, {"item", item}});
}

void AnalyticsController::cpSilverExchangeAccepted(const std::string& type,
                                                   const std::string& item) {
    track("Silver_Exchange_Accepted", {{"type", type}, {"item", item}});
}

}  // namespace quill
