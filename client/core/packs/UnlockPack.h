#pragma once

#include <functional>
#include <string>

#include "client/controller/BusDispatcher.h"
#include "client/core/packs/UserPacksModel.h"

namespace quill {

class AnalyticsController;
class DialogPopupController;
class ShowNotEnoughCP;

/// Asks the player to pay for a pack that costs something to open.
class UnlockPack : public BusDispatcher {
public:
    /// Hears of it when the player will pay, and whether silver makes up for missing card points.
    using Callback = std::function<void(bool useSilverExchange)>;
    void execute(const UserPack& pack, const std::string& version, Callback callback);

private:
    void pay(const UserPack& pack, const std::string& version, const Callback& callback);
    void track(const UserPack& pack, std::int32_t silver, bool isExchange);

    Inject<AnalyticsController> analytics_;
    Inject<DialogPopupController> dialogs_;
    Inject<ShowNotEnoughCP> shortage_;
};

}  // namespace quill
