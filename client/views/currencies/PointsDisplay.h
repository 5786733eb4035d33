#pragma once

#include <memory>

#include "client/views/ViewComponent.h"

namespace platform {
class Text;
}

namespace quill {

class ServerConfigData;
class UserCurrencyModel;
class UserHardCurrencyModel;
class UserShardsModel;

/// The player's balances at the edge of a screen. It shows those that its owner sets up right after
/// adding it.
class PointsDisplay : public ViewComponent {
public:
    /// Card points and silver, in a purse.
    void setup() { showsPurse_ = true; }
    void setupShards() { showsShards_ = true; }
    /// Where the first coin lies.
    void setPosition(double x, double y);

protected:
    void init() override { dock(Dock::UPPER_LEFT); }
    void compose() override;

private:
    using Label = std::shared_ptr<platform::Text>;

    void addPurse();
    void addShards();
    void write(const Label& label, std::int32_t amount, double size, double width);
    void showPoints();
    void showSilver();
    void showShards();

    Inject<ServerConfigData> server_;
    Inject<UserCurrencyModel> pointsModel_;
    Inject<UserHardCurrencyModel> silverModel_;
    Inject<UserShardsModel> shardsModel_;

    platform::Point place_{890, 25};
    bool showsPurse_ = false;
    bool showsShards_ = false;
    Label points_;
    Label silver_;
    Label shards_;
};

}  // namespace quill
