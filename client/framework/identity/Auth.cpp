#include "client/framework/identity/Auth.h"

#include "base/ServerLoaded.h"
#include "client/framework/storage/ILocalStorage.h"
#include "client/framework/storage/ISafeLocalStorage.h"
#include "platform/data/Json.h"
#include "platform/data/Numbers.h"
#include "platform/data/Random.h"

namespace quill {

INJECTABLE(Auth)

namespace {

constexpr const char* ID = "id";
constexpr const char* DATE_CREATED = "dateCreated";
constexpr const char* LOGIN_METHOD = "loginMethod";
constexpr const char* DEVICE_ACCOUNT = "deviceAccount";
constexpr const char* DEVICE_PASSWORD = "devicePassword";

constexpr const char* SAFE_PASSWORD = "pass";
constexpr std::size_t DEVICE_PASSWORD_LENGTH = 24;
constexpr const char* NOBODY = "player";  // what older clients kept for "no account"

}  // namespace

Auth::Auth() = default;
Auth::~Auth() = default;

std::string Auth::read(std::string_view key) {
    std::string& value = cache_[std::string(key)];
    if (value.empty()) value = storage_->getAsString(REPO, key);
    return value;
}

void Auth::write(std::string_view key, const std::string& value,
                 std::function<void(bool)> onWritten) {
    cache_[std::string(key)] = value;
    storage_->setData(REPO, key, textOrNull(value), false, std::move(onWritten));
}

std::string Auth::getId() {
    const std::string id = read(ID);
    if (!id.empty() && id != NOBODY) return id;
    cache_[ID].clear();
    return getDeviceAccountId();
}
void Auth::saveId(const std::string& id) { write(ID, id); }

double Auth::getDateCreated() { return platform::toNumber(read(DATE_CREATED)); }
void Auth::saveDateCreated(double seconds) { write(DATE_CREATED, platform::toText(seconds)); }

std::string Auth::getLoginMethod() {
    const std::string method = read(LOGIN_METHOD);
    if (!method.empty()) return method;
    if (getPassword().empty()) getDevicePassword();
    return cache_[LOGIN_METHOD] = getPassword().empty() ? AUTOMATIC : PASSWORD;
}
void Auth::saveLoginMethod(const std::string& method) { write(LOGIN_METHOD, method); }

std::string Auth::getDeviceAccountId() { return read(DEVICE_ACCOUNT); }

bool Auth::setDeviceAccountId(const std::string& id, std::function<void(bool)> onWritten) {
    if (id.empty()) {
        cache_.erase(DEVICE_ACCOUNT);
        storage_->remove(REPO, DEVICE_ACCOUNT);
    } else {
        write(DEVICE_ACCOUNT, id, std::move(onWritten));
    }
    return true;
}

void Auth::deleteDeviceAccount() { setDeviceAccountId({}); }

std::string Auth::getDevicePassword() {
    if (read(DEVICE_PASSWORD).empty()) {
        write(DEVICE_PASSWORD, platform::secretText(DEVICE_PASSWORD_LENGTH));
    }
    return read(DEVICE_PASSWORD);
}

std::string Auth::getPassword() {
    if (password_.empty()) password_ = safeStorage_->get(SAFE_PASSWORD).value_or("");
    return password_;
}

bool Auth::savePassword(const std::string& password) {
    password_ = password;
    if (!password.empty()) return safeStorage_->save(SAFE_PASSWORD, password);
    safeStorage_->clear(SAFE_PASSWORD);
    return true;
}

}  // namespace quill
