#include "client/views/results/EndOfGamePopup.h"

#include <algorithm>

#include "base/ServerLoaded.h"
#include "base/Util.h"
#include "client/core/currencies/UserCurrencyModel.h"
#include "client/framework/config/PlatformConstants.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/ui/Group.h"
#include "client/views/results/ExpMeter.h"
#include "client/views/results/Fireworks.h"
#include "platform/data/Json.h"
#include "rules/state/match/IsTutorialStrategy.h"

namespace quill {

INJECTABLE(EndOfGamePopup)

using platform::Ease;
using platform::member;
using platform::TextAlign;

namespace {

constexpr const char* RESULT = "result";
constexpr double WIDTH = 600;
constexpr double RIBBON = 440;
constexpr double METER_X = 143;  // from the middle to each end
constexpr double METER_Y = 155;
constexpr double GAINS_Y = 177;
constexpr double LEVEL_Y = 234;
constexpr double CONTINUE_Y = 292;  // below the page
constexpr double PAGE = 344;        // as wide as lines may be
constexpr double APART = 22;        // between gains
constexpr double RISE = 24;         // so that the line below the page is whole
constexpr double RISE_WITH_STARS = 65;
constexpr double APPEARING = 0.3;  // seconds
constexpr double METER_DELAY = 1;
constexpr double FILLING = 1;
constexpr double READING = 3;

}  // namespace

void EndOfGamePopup::init() {
    addLoadStep(RESULT);
    for (const char* sheet : {"ui-victoryPopup", "ui-rankedresults"}) preloadSheet(sheet);
}

void EndOfGamePopup::setExternalData(DataMapPtr data) {
    result_ = std::make_shared<json::object>(data->get<json::object>(RESULT));
    SpecialPopupView::setExternalData(std::move(data));
    preloadBackground(isWon() ? "background/qm_matchend_victory_popup_flat.png"
                              : "background/qm_matchend_defeat_popup_flat.png");
    completeLoadStep(RESULT);
}

const json::value& EndOfGamePopup::field(std::string_view name) const {
    return member(*result_, name);
}

bool EndOfGamePopup::isWon() const { return toFlag(field("victory")); }

void EndOfGamePopup::compose() {
    if (tutorial_->isPuzzleMatch() && !isWon()) return close();
    SpecialPopupView::compose();
    addBlurShroud();
    ignoreShroud();
    if (isWon()) {
        add(injector_->instantiate<Fireworks>(), -525, -450);
        sound_->playSound(SoundKey::VICTORY, {.refId = "victory", .isInGame = true});
    }
    content_ = addGroup();
    content_->add(background_);
    content_->setY(-RISE);
    addTitle();
    addExperience();
    addGains();
    sound_->playSound(SoundKey::WINDOW_APPEAR);
    sound_->playSting(isWon() ? "victory_sting_new" : "defeat_v2");
    tweener_->from(content_, APPEARING, {{platform::SCALE_X, 0.01}, {platform::SCALE_Y, 0.01}},
                   {.ease = Ease::BOUNCE_OUT});
    after(METER_DELAY, &EndOfGamePopup::fillMeter);
}

std::string EndOfGamePopup::title() const {
    // Who only watches has neither won nor lost.
    const std::string winner = toPlainText(field("replayWinnerName"));
    if (!winner.empty()) return localeText("replay.winner", {winner});
    if (toFlag(field("isTie"))) return localeText("victory.tie");
    return localeText(isWon() ? "victory.victory" : "victory.defeat");
}

void EndOfGamePopup::addTitle() {
    const auto words = content_->addText(title(), 0, 72, {.size = 40});
    sizeTextToFit(*words, RIBBON);
    centre(words);
    if (toFlag(field("connectionFail"))) {
        content_->addText(localeText("level.connectionError"), -200, 130, {.width = 400});
    }
}

void EndOfGamePopup::addExperience() {
    const json::value& gain = field("expData");
    const std::int32_t amount = toWhole(member(gain, "amount"));
    if (amount == 0) return addWords();
    const TextStyle label{.size = 20, .color = Letters::BROWN, .align = TextAlign::LEFT};
    content_->addText(localeText("exp.title", {std::to_string(amount)}), -METER_X, METER_Y - 27,
                      label);
    level_ = content_->addText(
        {}, METER_X - 120, METER_Y - 27,
        {.size = 20, .color = Letters::BROWN, .align = TextAlign::RIGHT, .width = 120});
    level_->setText(
        localeText("level.title", {std::to_string(toWhole(member(gain, "startLevel")))}));
    meter_ = content_->add(injector_->instantiate<ExpMeter>(), -METER_X, METER_Y);
    meter_->setValue(toReal(member(gain, "startExp")) / toReal(member(gain, "startMaxExp")));
    levelUp_ = centre(content_->addText(localeText("levelup.level"), 0, METER_Y + 2, {.size = 40}));
    levelUp_->setVisible(false);
    content_->addText(reason(), -WIDTH / 2, LEVEL_Y, {.size = 22, .width = WIDTH});
}

std::string EndOfGamePopup::reason() const {
    if (!toFlag(field("isDeserted"))) return {};
    return localeText(isWon() ? "endGame.deserted.victory" : "endGame.deserted.defeat");
}

/// Lessons bring no experience, but Dame Maud has something to say. Other matches were too short.
std::string EndOfGamePopup::words() const {
    const std::string turns = toPlainText(field("turnCount"));
    if (toFlag(field("replayMode"))) {
        return localeText(turns == "1" ? "replay.length.one" : "replay.length", {turns});
    }
    const std::string scenario = toPlainText(field("scenario"));
    if (!reason().empty()) return reason();
    if (scenario.empty()) return localeText("endGame.tooShort");
    const std::string words = localeText(isWon() ? "nux.won." + scenario : "nux.lost");
    return words.empty() ? localeText("nux.won") : words;
}

void EndOfGamePopup::addWords() {
    if (!toFlag(field("replayMode")) && !field("expData").is_object()) return;
    const auto text = content_->addText(
        words(), -METER_X, METER_Y, {.size = 24, .color = Letters::BROWN, .width = 2 * METER_X});
    text->setY(METER_Y + 22 - text->measure().height / 2);
}

void EndOfGamePopup::addGains() {
    const json::value& ranked = field("rankedData");
    const std::int32_t stars = toWhole(member(ranked, "scoreEarned"));
    const auto row = content_->addGroup(0, GAINS_Y);
    if (stars != 0) {
        addGain(*row, stars > 0 ? "rankedStarNew" : "rankedStarEmpty", isWon() ? 0.53 : 0.66,
                stars);
    }
    if (points_->earned() > 0) {
        addGain(*row, "cardPointIconPopup", 0.42, points_->earned())->setY(8);
    } else if (points_->capped()) {
        addCap(*row);
    }
    if (row->children().empty()) return;
    if (stars != 0 && toFlag(member(ranked, "winStreak"))) {
        row->addText(localeText("endGame.winStreak"), row->width() + APART, 17,
                     {.size = 20, .color = Letters::BROWN, .align = TextAlign::LEFT});
    }
    row->setScale(std::min(1.0, PAGE / row->width()));
    row->setX(-row->width() / 2);
    if (stars != 0) content_->setY(-RISE_WITH_STARS);
}

std::shared_ptr<platform::Image> EndOfGamePopup::addGain(Group& row, const char* picture,
                                                         double scale, std::int32_t amount) {
    constexpr double GAP = 10;
    const double left = row.children().empty() ? 0 : row.width() + APART;
    const auto icon = row.addImage(picture, left, 0);
    icon->setScale(icon->scaleX() * scale);
    row.addText((amount > 0 ? "+" : "") + NumberUtil::commas(amount), left + icon->width() + GAP, 7,
                {.size = 36, .align = TextAlign::LEFT});
    return icon;
}

/// The purse is full until tomorrow.
void EndOfGamePopup::addCap(Group& row) {
    const double left = row.children().empty() ? 0 : row.width() + APART;
    row.addText(localeText("endGame.capped"), left, 16,
                {.size = 20, .color = Letters::BROWN, .align = TextAlign::LEFT});
}

void EndOfGamePopup::fillMeter() {
    if (!meter_) return finish();
    const json::value& gain = field("expData");
    const bool isLevelUp = toWhole(member(gain, "endLevel")) > toWhole(member(gain, "startLevel"));
    const double end = toReal(member(gain, "endExp"));
    const double target = isLevelUp ? 1 + end / toReal(member(gain, "endMaxExp"))
                                    : end / toReal(member(gain, "startMaxExp"));
    if (isLevelUp) meter_->onFull = [this] { onLevelUp(); };
    tweener_->to(meter_, FILLING, {{VALUE, target}},
                 {.onComplete = life().guard([this, isLevelUp, target] {
                     // A level that has just begun is empty, not full.
                     if (isLevelUp) meter_->setValue(target - 1);
                     finish();
                 })});
}

void EndOfGamePopup::onLevelUp() {
    const std::string level = std::to_string(toWhole(member(field("expData"), "endLevel")));
    sound_->playSound(SoundKey::GAIN_STAR);
    level_->setText(localeText("level.title", {level}));
    levelUp_->setVisible(true);
    tweener_->from(levelUp_, 1, {{platform::SCALE_X, 0.01}, {platform::SCALE_Y, 0.01}},
                   {.ease = Ease::ELASTIC_OUT});
    if (!reason().empty()) return;  // which stands there
    const auto reached = content_->addText(localeText("level.desc", {level}), -WIDTH / 2, LEVEL_Y,
                                           {.size = 22, .width = WIDTH});
    tweener_->from(reached, 0.1, {{platform::ALPHA, 0}}, {.delay = FILLING});
}

void EndOfGamePopup::finish() {
    if (levelUp_) tweener_->to(levelUp_, 0.3, {{platform::ALPHA, 0}}, {.delay = 0.7});
    closeOnTap();
    after(READING, &EndOfGamePopup::tellHowToGoOn);
}

/// Whoever has read it all may wait for something to happen.
void EndOfGamePopup::tellHowToGoOn() {
    const auto hint = content_->addText(localeText(platform_->tapToContinueKey()), -WIDTH / 2,
                                        CONTINUE_Y, {.size = 22, .width = WIDTH});
    tweener_->from(hint, APPEARING, {{platform::ALPHA, 0}});
}

}  // namespace quill
