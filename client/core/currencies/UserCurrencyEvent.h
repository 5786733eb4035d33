#pragma once

#include <cstdint>

#include "platform/events/Event.h"

namespace quill {

/// A balance was told anew; who listens reads it from its model.
namespace UserCurrencyEvent {
inline constexpr platform::Event<> UPDATE{"UserCurrencyEvent.UPDATE"};
inline constexpr platform::Event<> UPDATE_HARD_CURRENCY{"UserCurrencyEvent.UPDATE_HARD_CURRENCY"};
inline constexpr platform::Event<> UPDATE_SHARDS{"UserCurrencyEvent.UPDATE_SHARDS"};
}  // namespace UserCurrencyEvent

namespace HCBuyEvent {
/// A purchase was stopped since the player has less silver than this price.
inline constexpr platform::Event<std::int32_t> NEED_BIT_POINTS{"HCBuyEvent.NEED_BIT_POINTS"};
}  // namespace HCBuyEvent

}  // namespace quill
