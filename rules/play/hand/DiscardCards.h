#pragma once

#include <cstdint>
#include <string>

#include "base/BusListener.h"
#include "base/Chain.h"

namespace quill {

class CompGetAllTargets;
class MatchModel;

/// Takes random cards out of a hand.
class DiscardCards : public BusListener {
public:
    Chain<> discardRandom(std::string forUser, std::int32_t amount);

private:
    Chain<> discardOne(std::string forUser);

    Inject<CompGetAllTargets> chance_;
    Inject<MatchModel> match_;
};

}  // namespace quill
