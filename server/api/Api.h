#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "platform/net/Http.h"
#include "server/api/ApiCall.h"
#include "server/machine/Access.h"
#include "server/machine/Machine.h"

namespace platform {
class Listening;
}

namespace server {

struct Guest;
class Guests;
class Tokens;

/// The HTTP API: finds who asks and hands each request to the handler of its name.
class Api {
public:
    using Handler = std::function<void(const Call&)>;

    Api(const Machine& machine, Tokens& tokens, Guests& guests);
    ~Api();

    void add(std::string_view name, Access access, Handler handler);
    /// For the many handlers that are methods of a feature.
    template <class Feature>
    void add(std::string_view name, Access access, Feature* feature,
             void (Feature::*method)(const Call&)) {
        add(name, access, [feature, method](const Call& call) { (feature->*method)(call); });
    }

    /// Throws when the port can't be had; returns its number.
    std::uint16_t open(const std::string& address, std::uint16_t port);

private:
    struct Route {
        Access access;
        Handler handler;
    };

    void handle(const platform::HttpRequest& request, const platform::HttpAnswer& answer);
    platform::Result<quill::Received> read(const platform::HttpRequest& request,
                                           const Guest& stranger);
    /// Whoever asks much is answered later.
    void queue(const Call& call);
    void dispatch(const Call& call);

    const Machine& machine_;
    Tokens& tokens_;
    Guests& guests_;
    std::map<std::string, Route, std::less<>> routes_;
    std::unique_ptr<platform::Listening> port_;
};

}  // namespace server
