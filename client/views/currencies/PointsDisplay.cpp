#include "client/views/currencies/PointsDisplay.h"

#include "base/Util.h"
#include "client/controller/DialogPopupController.h"
#include "client/core/currencies/UserCurrencyModel.h"
#include "client/core/servers/ServerConfigData.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/ui/Group.h"

namespace quill {

INJECTABLE(PointsDisplay)

namespace {

constexpr TextStyle AMOUNT{.size = 20, .align = platform::TextAlign::LEFT};
constexpr TextStyle SHARDS{.size = 28, .align = platform::TextAlign::LEFT};
constexpr double SILVER = 130;  // to the right of the points
constexpr double COIN_SCALE = 0.27;
// From the corner of a coin to its number, and what room that has.
constexpr double LABEL_X = 36;
constexpr double LABEL_Y = 1;
constexpr double POINTS_WIDTH = SILVER - LABEL_X - 4;
constexpr double SILVER_WIDTH = 62;
constexpr double SHARDS_WIDTH = 120;

}  // namespace

void PointsDisplay::setup() {
    addImage("purse", -13, -12);
    const auto addCoin = [this](const char* key, double x) {
        const auto coin = addImage(key, x, 0);
        coin->setScale(COIN_SCALE * coin->scaleX());
        return addText("", x + LABEL_X, LABEL_Y, AMOUNT);
    };
    if (!server_->hideCP) {
        points_ = addCoin("draftCPIcon", 0);
        showPoints();
        listen(UserCurrencyEvent::UPDATE, &PointsDisplay::showPoints);
    }
    silver_ = addCoin("draftBPIcon", SILVER);
    showSilver();
    listen(UserCurrencyEvent::UPDATE_HARD_CURRENCY, &PointsDisplay::showSilver);
}

void PointsDisplay::setupShards() {
    const auto counter = addGroup();
    const auto icon = counter->addImage("shardIcon");
    shards_ = counter->addText("", icon->width() + 8, 0, SHARDS);
    showShards();
    shards_->setY((icon->height() - shards_->height()) / 2);
    listen(UserCurrencyEvent::UPDATE_SHARDS, &PointsDisplay::showShards);
    onTap(*counter, [this] {
        sound_->playSound(SoundKey::UI_NAVIGATE);
        dialogs_->basic(localeText("explain.shards"));
    });
}

void PointsDisplay::showPoints() {
    writeToFit(*points_, NumberUtil::commas(pointsModel_->amount()), POINTS_WIDTH, AMOUNT.size);
}
void PointsDisplay::showSilver() {
    writeToFit(*silver_, NumberUtil::commas(silverModel_->amount()), SILVER_WIDTH, AMOUNT.size);
}
void PointsDisplay::showShards() {
    writeToFit(*shards_, NumberUtil::commas(shardsModel_->amount()), SHARDS_WIDTH, SHARDS.size);
}

}  // namespace quill
