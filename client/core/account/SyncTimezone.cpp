/*
 * Posts the time zone offset of the current account when the last post was long enough ago. The
 * check runs in the frame after construction, whenever the app is activated and when the user
 * changes, so it must be cheap to repeat; a stored time for each user id holds it back.
 */
#include "base/BusListener.h"
#include "base/ServerLoaded.h"
#include "client/core/account/User.h"
#include "client/framework/http/RemoteRequest.h"
#include "client/framework/http/RemoteRequestService.h"
#include "client/framework/identity/UserEvent.h"
#include "client/framework/storage/ILocalStorage.h"
#include "platform/app/NativeStage.h"
#include "platform/data/Json.h"
#include "platform/tween/Clock.h"
#include "platform/tween/NextFrame.h"
#include "wire/messages/Api.h"

namespace quill {

/// Tells the server the account's time zone every other day.
class SyncTimezone : public BusListener {
public:
    void postConstruct();

private:
    void check();
    bool isDue(const std::string& key) const;

    Inject<ILocalStorage> storage_;
    Inject<RemoteRequestService> http_;
    Inject<User> user_;
    Inject<platform::Clock> clock_;
    Inject<platform::NativeStage> stage_;
};

INJECTABLE(SyncTimezone)

namespace {

constexpr double INTERVAL = 172'800;  // seconds

}  // namespace

void SyncTimezone::postConstruct() {
    after(platform::NEXT_FRAME, &SyncTimezone::check);
    stage_->listen(platform::StageEvent::ACTIVATED, life_, this, &SyncTimezone::check);
    listen(UserEvent::CHANGED, &SyncTimezone::check);
}

void SyncTimezone::check() {
    if (!user_->hasId()) return;
    // The id is part of the key, so a second account on the device has its own interval.
    const std::string key = user_->userId() + "timezoneSync";
    if (!isDue(key)) return;
    const auto request = std::make_shared<RemoteRequest>(wire::Api::SET_TIMEZONE);
    request->method = "POST";
    request->vars = {{"timezoneOffset", clock_->timeZoneOffset() / 60}};
    http_->request(request);
    // Noted when the request is handed over, without waiting for an answer.
    storage_->setData(key, key, static_cast<double>(clock_->wallTime()) / 1000);
}

bool SyncTimezone::isDue(const std::string& key) const {
    const double now = static_cast<double>(clock_->wallTime()) / 1000;
    // Without a stored time it is due at once. A post at second 1,000,000 makes the next due from
    // 1,172,800.
    return !storage_->has(key, key) || now - toReal(storage_->getData(key, key)) >= INTERVAL;
}

}  // namespace quill
