/*
 * Shows balances as icons with numbers beside them. setup or setupShards creates the labels, and a
 * change of any of the three currencies runs update, which rewrites the labels that exist. Those
 * not created stay null and are skipped, so update works for either set-up and before both.
 */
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

constexpr double SILVER = 130;  // to the right of the points
constexpr double COIN_SCALE = 0.27;
// From the corner of a coin to its number, and what room that has.
constexpr double LABEL_X = 36;
constexpr double LABEL_Y = 1;
// Ends 4 short of the silver coin: 130 - 36 - 4 = 90.
constexpr double POINTS_WIDTH = SILVER - LABEL_X - 4;
constexpr double SILVER_WIDTH = 62;
constexpr double SHARDS_WIDTH = 120;

}  // namespace

void PointsDisplay::postConstruct() {
    for (const auto& event : {UserCurrencyEvent::UPDATE, UserCurrencyEvent::UPDATE_HARD_CURRENCY,
                              UserCurrencyEvent::UPDATE_SHARDS}) {
        listen(event, &PointsDisplay::update);
    }
}

void PointsDisplay::setup() {
    addImage("purse", -13, -12);
    // Places a coin at x and its number 36 further on, so the silver number starts at 130 + 36 =
    // 166. The label is returned empty for update to fill.
    const auto addCoin = [this](const char* key, double x, double width) {
        const auto coin = addImage(key, x, 0);
        coin->setScale(COIN_SCALE * coin->scaleX());
        return addText("", x + LABEL_X, LABEL_Y,
                       {.size = 20, .align = platform::TextAlign::LEFT, .widest = width});
    };
    // When card points are hidden points_ stays null, and the silver keeps its place.
    if (!server_->hideCP) points_ = addCoin("draftCPIcon", 0, POINTS_WIDTH);
    silver_ = addCoin("draftBPIcon", SILVER, SILVER_WIDTH);
    update();
}

void PointsDisplay::setupShards() {
    // Icon and number share a group so that a tap on either opens the explanation.
    const auto counter = addGroup();
    const auto icon = counter->addImage("shardIcon");
    shards_ =
        counter->addText("", icon->width() + 8, 0,
                         {.size = 28, .align = platform::TextAlign::LEFT, .widest = SHARDS_WIDTH});
    // The number must be filled in before its height is used to centre it on the icon: an icon 40
    // high and a text 30 high give a y of 5.
    update();
    shards_->setY((icon->height() - shards_->height()) / 2);
    onTap(*counter, [this] {
        sound_->playSound(SoundKey::UI_NAVIGATE);
        dialogs_->basic(localeText("explain.shards"));
    });
}

void PointsDisplay::update() {
    const std::pair<Label, std::int32_t> amounts[] = {{points_, pointsModel_->amount()},
                                                      {silver_, silverModel_->amount()},
                                                      {shards_, shardsModel_->amount()}};
    for (const auto& [label, amount] : amounts) {
        if (label) label->setText(NumberUtil::commas(amount));
    }
}

}  // namespace quill
