#include "client/core/crafting/CleanupCards.h"

#include "client/controller/View.h"
#include "client/controller/WindowController.h"
#include "client/core/collection/AskForChange.h"
#include "client/core/collection/UserCardsModel.h"
#include "client/core/crafting/CraftingEvent.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"

namespace quill {

INJECTABLE(CleanupCards)

void CleanupCards::execute() {
    windows_->showWindow(Windows::CLEANUP_CONFIRM)
        ->events()
        .listen(WindowResult::CONFIRMED, life_, this, &CleanupCards::start);
}

void CleanupCards::start() {
    if (beginLoadingForThis()) run(ask(), [this] { endLoadingForThis(); });
}

Chain<> CleanupCards::ask() {
    const auto answer =
        co_await server_->ask({.route = "cleanupCardsCP", .answerRoute = "cleanupResultCP"});
    if (!answer) co_return;
    cards_->tradeInCapStacks();
    sound_->playSound(SoundKey::BUY_ITEM);
    const auto data = std::make_shared<DataMap>();
    data->set("earned", answer->text("earned"))
        .set("cardCount", answer->whole("cardCount"))
        .set("isCP", answer->flag("isCP"));
    windows_->showWindow(Windows::CLEANUP_RESULTS, data);
    send(CraftingEvent::CLEANUP_COMPLETE);
}

}  // namespace quill
