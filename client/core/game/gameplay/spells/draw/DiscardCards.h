#pragma once

#include <cstdint>
#include <string>

#include "controller/bus/BusListener.h"
#include "framework/util/Chain.h"

namespace client {

/// Takes random cards out of a hand.
class DiscardCards : public BusListener {
public:
    Chain<> discardRandom(std::string forUser, std::int32_t amount);
};

}  // namespace client
