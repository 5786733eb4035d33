#pragma once

#include <cstdint>

#include "base/BusListener.h"
#include "base/Received.h"
#include "wire/messages/Match.h"

namespace quill {

inline constexpr Event<> LEVEL_UPDATED{"levelUpdated"};

/// The player's level and experience.
class UserLevelModel : public BusListener {
public:
    void postConstruct();

    /// 1 until the server has told.
    std::int32_t playerLevel() const { return level_ == 0 ? 1 : level_; }
    std::int32_t playerExp() const { return exp_; }

    /// Takes them from "decksAndLevels" of the start data, if it tells of levels.
    void setData(const Received& data);

private:
    void onResult(const wire::MatchRedeemed& result);
    void forget() { level_ = exp_ = 0; }

    std::int32_t level_ = 0;
    std::int32_t exp_ = 0;
};

}  // namespace quill
