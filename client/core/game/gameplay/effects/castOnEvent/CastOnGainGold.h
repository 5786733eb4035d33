#pragma once

#include <cstdint>
#include <string>

#include "controller/bus/BusListener.h"
#include "framework/util/Chain.h"

namespace client {

/// What gaining gold sets off.
class CastOnGainGold : public BusListener {
public:
    Chain<> activateProcs(std::string owner, std::int32_t amount);
};

}  // namespace client
