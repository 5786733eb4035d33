#include "client/framework/identity/ClientId.h"

#include "base/GenericIdService.h"
#include "client/framework/storage/ILocalStorage.h"
#include "platform/data/Json.h"
#include "platform/tween/Clock.h"

namespace quill {

INJECTABLE(ClientId)

namespace {

constexpr const char* REPO = "amplitudeRepo2";

}  // namespace

const std::string& ClientId::getId() {
    if (!id_.empty()) return id_;
    if (storage_->has(REPO, "userGuid")) id_ = storage_->getAsString(REPO, "userGuid");
    if (!id_.empty()) return id_;
    id_ = ids_->generateRandomString(32);
    storage_->setData(REPO, "userGuid", json::value(id_));
    storage_->setData(REPO, "installTime", json::value(clock_->wallTime()));
    if (onNewGuidCreated_) {
        onNewGuidCreated_();
    } else {
        unannounced_ = true;
    }
    return id_;
}

void ClientId::setOnNewGuidCreated(std::function<void()> callback) {
    onNewGuidCreated_ = std::move(callback);
    if (std::exchange(unannounced_, false)) onNewGuidCreated_();
}

}  // namespace quill
