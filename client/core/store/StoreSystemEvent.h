#pragma once

#include "platform/events/Event.h"

namespace quill::StoreSystemEvent {

/// All that the shop needs to know of the player and of what it sells is there.
inline constexpr platform::Event<> CMS_READY{"StoreEvent.CMS_READY"};
/// Something of it can't be had, as the player was told.
inline constexpr platform::Event<> LOAD_FAILED{"StoreEvent.LOAD_FAILED"};

}  // namespace quill::StoreSystemEvent

/// The windows of the shop, which are opened without knowing how they look.
namespace quill::StoreWindows {
inline constexpr const char* QUANTITY = "StoreQuantityPopup";  // given "itemName", or "deal"
inline constexpr const char* DECK = "DeckBuyPopup";            // given "itemName"
// Both may be given "useSound", and the first one "promotional": then it sells nothing.
inline constexpr const char* SPECIAL_EVENT = "SpecialEventPopup";
inline constexpr const char* STORE_EVENT = "StoreEventPopup";
}  // namespace quill::StoreWindows
