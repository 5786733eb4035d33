/*
 * Sells the player one quest in two steps: execute() compares the price with the silver and asks,
 * and only a confirmed answer starts buy(), which sends the order to the server. The list of
 * quests isn't touched here.
 */
#include "client/core/quests/PurchaseInstantQuest.h"

#include "client/controller/DialogPopupController.h"
#include "client/controller/View.h"
#include "client/controller/WindowEvent.h"
#include "client/core/analytics/AnalyticsController.h"
#include "client/core/currencies/UserCurrencyModel.h"
#include "client/core/servers/ServerConfigData.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"
#include "wire/messages/Quests.h"

namespace quill {

INJECTABLE(PurchaseInstantQuest)

void PurchaseInstantQuest::execute() {
    const std::int32_t price = serverConfig_->newQuestSilverPrice;
    // Having exactly the price is enough: with a price of 100, 100 silver goes on to the question
    // and 99 ends here without a word.
    if (price > silver_->amount()) return;
    const auto question =
        dialogs_->confirm(localeText("quest.buy.body", {std::to_string(price)}),
                          localeText("quest.buy.cancel"), localeText("quest.buy.confirm"));
    question->events().listen(WindowResult::CONFIRMED, life_, [this] { runAlone(buy()); });
}

Chain<> PurchaseInstantQuest::buy() {
    const std::int32_t price = serverConfig_->newQuestSilverPrice;
    // The quest itself comes with the next list.
    const auto answer = co_await meta_->ask(wire::BuyQuest());
    if (!answer) co_return;
    if (!answer->error.empty()) co_return void(dialogs_->basic(localeText("quest.buy.refused")));
    // Reached only after an answer with an empty error, so a refused purchase isn't tracked.
    analytics_->trackBPSpend("quest", "quest", {}, {}, price, false);
}

}  // namespace quill
