#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "base/BusListener.h"
#include "rules/state/content/CMSModel.h"
#include "wire/messages/Session.h"

namespace platform {
class Clock;
}

namespace quill {

class CMSLocalPrune;
class CMSVersionListLoader;
class ILocalStorage;
class LocaleModel;
class RemoteRequestService;
class SocketMetaGameRequestManager;

/// Finds out the latest content version and brings any version into memory: from the device when it
/// was used there before, else from the server.
class CMSLoader : public BusListener {
public:
    using Data = std::shared_ptr<const json::object>;

    void postConstruct();

    /// Calls back with null when the server's data can't be used; `failed` is called when there
    /// were none.
    void request(const std::string& version, std::function<void(Data)> callback,
                 std::function<void()> failed = {});
    /// Whether there is enough in the data to play with.
    static bool isValid(const json::object& data);

    /// Asks the server for the latest version, unless it has told of late. `silent` spares the
    /// player the dialog.
    void loadLatestServerVersion(std::function<void(bool success)> callback, bool silent = false,
                                 double timeout = 12);
    /// Also after a restart; empty when no server ever told one.
    std::string getLatestKnownVersion();
    /// The next loadLatestServerVersion() asks the server.
    void resetLatestVersionCacheExpire() { latestCached_.clear(); }

private:
    void onLatest(const wire::LatestContent& latest);
    void onDeleted(const CMSVersion& deleted);
    Data find(const std::string& version);
    void fetch(const char* request, const std::string& version,
               std::function<void(const json::value&)> callback, std::function<void()> failed);
    Data take(const std::string& version, const json::value& reply);
    Data takeLanguage(const std::string& version, const Data& data, const json::value& reply);
    void save(const std::string& version, const Data& data, bool rewrite = false);

    Inject<CMSModel> cms_;
    Inject<CMSLocalPrune> prune_;
    Inject<CMSVersionListLoader> list_;
    Inject<ILocalStorage> storage_;
    Inject<LocaleModel> locale_;
    Inject<RemoteRequestService> http_;
    Inject<SocketMetaGameRequestManager> meta_;
    Inject<platform::Clock> clock_;

    std::string latestKnown_;
    std::string latestCached_;
    std::int32_t cachedAt_ = 0;  // milliseconds since the start
};

}  // namespace quill
