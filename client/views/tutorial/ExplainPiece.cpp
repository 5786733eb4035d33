#include "client/views/tutorial/ExplainPiece.h"

#include "client/views/cards/CardSprite.h"
#include "client/views/match/TooltipView.h"
#include "client/views/sides/FindHud.h"

namespace quill {

Chain<> explainPiece(NuxCommand& step, NuxTarget piece) {
    constexpr Pause BREATH{0.5};
    step.say(step.isPC() ? "nux.warlock.viewTooltip.pc" : "nux.warlock.viewTooltip", piece);
    co_await step.heard({TooltipView::SHOWN, NuxTrigger::tap()});
    step.hush();
    co_await BREATH;
    const auto tooltip = findHud<TooltipView>(step.get<ViewController>());
    const auto card = tooltip ? tooltip->getTooltipCard() : nullptr;
    if (card && card->visible()) {
        step.say("nux.warlock.sorcererCard", step.places->part(card, Dock::CENTER_RIGHT));
        co_await step.tap();
    }
    step.complete("WarlockTooltip2");
    step.send(TooltipView::COMPLETE);
}

}  // namespace quill
