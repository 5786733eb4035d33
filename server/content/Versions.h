#pragma once

#include <map>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>

#include "base/Received.h"
#include "platform/data/Bytes.h"
#include "server/api/ApiCall.h"
#include "server/machine/Machine.h"

namespace quill {
class Content;
}

namespace server {

class Api;
class Database;
class Sockets;

/// A version that was never packed, or can't be read any more.
struct NoContent : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// The content versions. The newest is announced; all others are kept, since matches and replays
/// need the version with which they began.
class Versions {
public:
    /// Throws NoContent when there is none at all: nobody could play.
    Versions(const Machine& machine, Database& database, Workers& workers, Api& api,
             Sockets& sockets);

    const std::string& newest() const { return newest_; }
    /// The version as the rules use it, parsed once. Throws NoContent.
    std::shared_ptr<const quill::Content> content(const std::string& id);

private:
    void takePacked();
    bool isKept(const std::string& id) const;
    bool take(const std::string& id);

    void getVersion(const Call& call);
    void getLanguage(const Call& call);

    platform::Bytes find(std::string_view id) const;

    const Machine& machine_;
    Database& database_;
    Workers& workers_;
    std::string newest_;
    std::map<std::string, std::shared_ptr<const quill::Content>> contents_;
    std::map<std::string, platform::Bytes> languages_;  // the replies, which take long to make
};

}  // namespace server
