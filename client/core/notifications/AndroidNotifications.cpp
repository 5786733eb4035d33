/*
 * Joins two facts that come in either order, the device's push token and the player's id, and
 * posts the token once both are there. A registration ends in onRegistered(), which keeps the
 * token and calls uploadToken(); a ready user, a new request or a return to the application calls
 * it too. What arrives is turned into a JSON object and put on the bus half a second later. On
 * desktops, or when the extension refuses, the listeners on the bus stay but find no extension and
 * no token, so they do nothing.
 */
#include <boost/algorithm/string/predicate.hpp>
#include <cstdint>
#include <limits>
#include <optional>
#include <string>

#include "base/BusListener.h"
#include "base/Debug.h"
#include "base/GrowingPause.h"
#include "client/core/account/User.h"
#include "client/core/notifications/IPushExtension.h"
#include "client/core/notifications/NotificationsEvent.h"
#include "client/framework/config/BuildSettings.h"
#include "client/framework/http/RemoteRequest.h"
#include "client/framework/http/RemoteRequestService.h"
#include "client/framework/identity/UserEvent.h"
#include "platform/app/NativeStage.h"
#include "platform/app/Runtime.h"
#include "platform/data/Encoding.h"
#include "platform/data/Json.h"
#include "platform/tween/Clock.h"
#include "wire/messages/Api.h"

namespace quill {

/// Registers the device for push notifications, tells the server its token, and puts what arrives
/// on the bus.
class AndroidNotifications : public BusListener {
public:
    void postConstruct();

private:
    bool isDesktop() const;
    void setUp();
    void requestRegistration();
    void uploadToken();
    void onRegistered(const std::string& token);
    void onReceived(const std::string& info, bool opened);
    void onActivate();
    void onDeactivate();

    Inject<BuildSettings> settings_;
    Inject<Debug> debug_;
    Inject<IPushExtension> extension_;
    Inject<RemoteRequestService> http_;
    Inject<User> user_;
    Inject<platform::Clock> clock_;
    Inject<platform::NativeStage> stage_;
    Inject<platform::Runtime> runtime_;
    // Stays false on desktops, where create() isn't called, and where create() returns false.
    bool hasExtension_ = false;
    std::string token_;
    // When registration was last asked for, not when it was answered; empty until the first
    // request.
    std::optional<std::int64_t> registration_;  // microseconds since the start
    GrowingPause pause_{2, std::numeric_limits<double>::infinity()};
};

INJECTABLE(AndroidNotifications)
INJECTABLE(IPushExtension)
INJECTABLE(NoPushExtension)

namespace {

constexpr std::int64_t REGISTRATION_LASTS = 1'800'000'000;  // microseconds
constexpr double A_MOMENT = 0.5;                            // seconds

// The server sends JSON in Base64; any other text is the id of a match.
platform::Message readPayload(const std::string& info) {
    // Decoding alone proves nothing, as an id can be valid Base64 too: "abcd" decodes, but not to
    // a JSON object, so it ends as {"id": "abcd"}. JSON that isn't an object, such as "WzFd" for
    // [1], goes the same way.
    if (const auto text = platform::fromBase64(info)) {
        const auto payload = platform::parseJson(*text);
        if (payload && payload->is_object()) {
            return std::make_shared<json::object>(payload->get_object());
        }
    }
    return std::make_shared<json::object>(json::object{{"id", info}});
}

}  // namespace

void AndroidNotifications::postConstruct() {
    listen(UserEvent::READY, &AndroidNotifications::uploadToken);
    listen(NotificationsEvent::REQUEST_NOTIFICATIONS, &AndroidNotifications::requestRegistration);
    listen(NotificationsEvent::UPDATE_TOKEN, &AndroidNotifications::requestRegistration);
    if (!isDesktop()) setUp();
    // The stage is listened to only with an extension, so onActivate() and onDeactivate() use it
    // without asking.
    if (!hasExtension_) return;
    stage_->listen(platform::StageEvent::ACTIVATED, life_, this, &AndroidNotifications::onActivate);
    stage_->listen(platform::StageEvent::DEACTIVATED, life_, this,
                   &AndroidNotifications::onDeactivate);
}

bool AndroidNotifications::isDesktop() const {
    const std::string system = runtime_->osName();
    return boost::icontains(system, "mac") || boost::icontains(system, "windows");
}

void AndroidNotifications::setUp() {
    PushListener listener{
        .registered = life_.guard([this](const std::string& token) { onRegistered(token); }),
        .received =
            life_.guard([this](const std::string& info, bool opened) { onReceived(info, opened); }),
        .failed = life_.guard([this](const std::string& text) { debug_->Log(text); })};
    hasExtension_ = extension_->create({.senderId = settings_->pushSenderId,
                                        .sound = "gcm/cardsNotify.mp3",
                                        .icon = "gcm/Icon-72.png",
                                        .vibrate = true},
                                       std::move(listener));
    if (hasExtension_) extension_->showWhileRunning(false);
}

void AndroidNotifications::requestRegistration() {
    if (!hasExtension_) return;
    const std::int64_t now = clock_->microseconds();
    // Within 30 minutes of the last request the token in hand is sent again instead. Asked at 0, a
    // request at 1'800'000'000 still only uploads; one microsecond later it registers anew.
    if (registration_ && now - *registration_ <= REGISTRATION_LASTS) return uploadToken();
    registration_ = now;
    extension_->registerDevice();
}

void AndroidNotifications::onRegistered(const std::string& token) {
    token_ = token;
    uploadToken();
}

void AndroidNotifications::uploadToken() {
    // Drops a retry that is still waiting, so that a call from elsewhere doesn't leave a second
    // one running beside it.
    cancel(&AndroidNotifications::uploadToken);
    // Returning is enough here: whichever of id and token comes last calls this method again.
    if (!user_->hasId() || token_.empty()) return;
    const auto request = std::make_shared<RemoteRequest>(wire::Api::SET_NOTIFY_TOKEN);
    request->method = "POST";
    request->vars = {{"token", token_}, {"mobileType", "android"}};
    request->onFail =
        life_.guard([this] { after(pause_.next(), &AndroidNotifications::uploadToken); });
    http_->request(request);
}

void AndroidNotifications::onActivate() {
    extension_->showWhileRunning(false);
    extension_->cancelNotifications();
    uploadToken();
}

void AndroidNotifications::onDeactivate() { extension_->showWhileRunning(true); }

void AndroidNotifications::onReceived(const std::string& info, bool opened) {
    // The payload is read at once and kept in the lambda, since `info` is only a reference and may
    // be gone when the moment is over.
    after(A_MOMENT, [this, payload = readPayload(info), opened] {
        send(NotificationsEvent::MOBILE_NOTIFY_RECEIVED, {payload, opened});
    });
}

}  // namespace quill
