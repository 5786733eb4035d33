#pragma once

#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "wire/messages/Session.h"

namespace server {

/// What the "meta" server tells a client that has logged in. Each feature adds its settings.
class Greeting {
public:
    using Part = std::function<void(const std::string& account, wire::Authenticated& greeting)>;
    void add(Part part) { parts_.push_back(std::move(part)); }

    wire::Authenticated to(const std::string& account) const {
        wire::Authenticated greeting;
        for (const Part& part : parts_) part(account, greeting);
        return greeting;
    }

private:
    std::vector<Part> parts_;
};

}  // namespace server
