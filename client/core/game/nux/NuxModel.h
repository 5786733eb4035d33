#pragma once

#include <string>
#include <string_view>

#include "controller/bus/BusListener.h"

namespace client {

class Seat;
class TutorialMemory;

/// Remembers which steps of the tutorial are done: most for each account, some for the
/// installation.
class NuxModel : public BusListener {
public:
    static constexpr const char* REPO = "userNux";
    static constexpr const char* FIRST_MATCH = "FirstMatch";
    static constexpr Event<> STEP_COMPLETE{"nuxStepComplete"};

    void complete(std::string_view step);
    bool isComplete(std::string_view step);

private:
    std::string keyOf(std::string_view step);

    Inject<Seat> seat_;
    Inject<TutorialMemory> memory_;
};

}  // namespace client
