#pragma once

#include <memory>

#include "platform/events/Event.h"

namespace quill {

class IAction;
class PlayerSpell;

struct CardsDrawn {
    std::shared_ptr<IAction> action;
};
struct CardDiscarded {
    std::shared_ptr<PlayerSpell> card;
};

namespace SpellEvent {
/// A hand or what lies on its cards changed.
inline constexpr platform::Event<> LIST_UPDATED{"SpellEvent.LIST_UPDATED"};
/// The picture of a played card has reached the board.
inline constexpr platform::Event<> SLIDE_TO_MAP_COMPLETE{"SpellEvent.SLIDE_TO_MAP_COMPLETE"};
/// Nobody listens at present.
inline constexpr platform::Event<CardsDrawn> CARD_DRAWN{"SpellEvent.CARD_DRAWN"};
inline constexpr platform::Event<CardDiscarded> DISCARDED{"SpellEvent.DISCARDED"};
}  // namespace SpellEvent

}  // namespace quill
