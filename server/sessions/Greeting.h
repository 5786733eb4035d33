#pragma once

#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "platform/data/Json.h"

namespace server {

/// What the "meta" server tells a client that has logged in ("authenticated"): who they are, and
/// the settings of all features. The client forgets what is left out. Flags are true or false,
/// since any text counts as true.
class Greeting {
public:
    using Part = std::function<void(const std::string& account, json::object& greeting)>;
    void add(Part part) { parts_.push_back(std::move(part)); }

    json::object to(const std::string& account) const {
        json::object greeting;
        for (const Part& part : parts_) part(account, greeting);
        return greeting;
    }

private:
    std::vector<Part> parts_;
};

}  // namespace server
