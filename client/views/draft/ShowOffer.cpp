/*
 * Fades the list out, swaps its rows while they are hidden and fades it in again, each pause
 * giving the step before it time to end.
 */
#include "client/views/draft/ShowOffer.h"

#include "platform/tween/Tweener.h"

namespace quill {

using platform::Ease;

Chain<> showOffer(platform::Tweener& tweener, List<std::string>& list,
                  const std::vector<std::string>& offer) {
    co_await Pause{0.25};
    tweener.to(list.view(), 0.15, {{platform::ALPHA, 0}}, {.ease = Ease::QUAD_OUT});
    co_await Pause{0.15};
    list->setVisible(true);
    // Emptied first, so that the new offer starts from no rows even where a card is in both.
    list.setRows({});
    list.setRows(offer);
    co_await Pause{0.55};
    tweener.to(list.view(), 0.5, {{platform::ALPHA, 1}}, {.ease = Ease::QUAD_IN});
    // Touch returns as the fade begins, not at its end.
    list->setTouchable(true);
}

}  // namespace quill
