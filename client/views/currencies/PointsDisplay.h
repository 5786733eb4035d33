#pragma once

#include <cstdint>
#include <memory>

#include "client/ui/Panel.h"

namespace platform {
class Text;
}

namespace quill {

class DialogPopupController;
class ServerConfigData;
class UserCurrencyModel;
class UserHardCurrencyModel;
class UserShardsModel;

/// The player's balances at the edge of a screen. It shows nothing before it is set up; its place
/// is that of the first coin.
class PointsDisplay : public Panel {
public:
    static constexpr platform::Point USUAL_PLACE{890, 25};

    void postConstruct();
    /// Card points and silver, in a purse.
    void setup();
    void setupShards();

private:
    using Label = std::shared_ptr<platform::Text>;

    void update();

    Inject<DialogPopupController> dialogs_;
    Inject<ServerConfigData> server_;
    Inject<UserCurrencyModel> pointsModel_;
    Inject<UserHardCurrencyModel> silverModel_;
    Inject<UserShardsModel> shardsModel_;

    Label points_;
    Label silver_;
    Label shards_;
};

}  // namespace quill
