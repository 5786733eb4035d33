#pragma once

#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "server/api/Api.h"
#include "wire/messages/StartData.h"

namespace server {

/// What a client is told when a session begins ("getStartupData"). Each feature adds its share.
class StartData {
public:
    explicit StartData(Api& api);

    /// Writes into the answer what the feature knows of the account.
    using Part = std::function<void(const std::string& account, wire::StartData& data)>;
    void add(Part part) { parts_.push_back(std::move(part)); }
    /// The same for a part that clients also ask for alone, as "getStartupCardsOnly".
    void add(std::string_view route, const Part& part);

    /// Calls the function before any feature is asked for its share.
    using Preparation = std::function<void(const std::string& account)>;
    void before(Preparation preparation) { preparations_.push_back(std::move(preparation)); }

private:
    void answer(const Call& call);

    Api& api_;
    std::vector<Preparation> preparations_;
    std::vector<Part> parts_;
};

}  // namespace server
