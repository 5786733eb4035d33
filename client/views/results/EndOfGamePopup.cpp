/*
 * Shows the outcome of a match or a replay, then plays the gains step by step. setExternalData
 * stores the answer in result_ and replay_ and picks the background, which has to happen before
 * compose. compose builds the title, then either the experience meter or some words, then the row
 * of gains, all inside content_ so that they move and scale as one. After a delay fillMeter runs
 * the bar, onLevelUp breaks in when it gets full, and finish lets a tap close the popup. Whether
 * meter_ is null steers both the layout and that last course.
 */
#include <algorithm>

#include "base/Util.h"
#include "client/core/currencies/UserCurrencyModel.h"
#include "client/core/replays/Replays.h"
#include "client/framework/config/PlatformConstants.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/ui/Group.h"
#include "client/views/popups/SpecialPopupView.h"
#include "client/views/results/ResultParts.h"
#include "platform/display/Scale.h"
#include "rules/state/match/IsTutorialStrategy.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchModel.h"
#include "wire/messages/Match.h"

namespace quill {

/// Tells how a match has ended and what the player has earned. It is opened with the server's
/// answer, as "result", and after a replay with its "replay", a ReplayEnd.
class EndOfGamePopup : public SpecialPopupView {
public:
    void setExternalData(DataMapPtr data) override;

protected:
    void init() override;
    void compose() override;

private:
    std::string title() const;
    void addTitle();
    void addExperience();
    /// Of an end for which nobody has fought; empty for any other.
    std::string reason() const;
    std::string words() const;
    void addWords();
    /// Stars on the ladder and card points, side by side.
    void addGains();
    std::shared_ptr<platform::Image> addGain(Group& row, const char* picture, double scale,
                                             std::int32_t amount);
    void addCap(Group& row);
    void fillMeter();
    void onLevelUp();
    void finish();
    void tellHowToGoOn();

    Inject<IsTutorialStrategy> tutorial_;
    Inject<MatchModel> match_;
    Inject<PlatformConstants> platform_;
    Inject<UserCurrencyModel> points_;
    wire::MatchRedeemed result_;
    std::optional<ReplayEnd> replay_;
    std::shared_ptr<Group> content_;
    std::shared_ptr<ExpMeter> meter_;  // null when no experience was gained
    std::shared_ptr<platform::Text> level_;
    std::shared_ptr<platform::Text> levelUp_;
};

INJECTABLE(EndOfGamePopup)

using platform::Ease;
using platform::TextAlign;

namespace {

constexpr const char* RESULT = "result";
constexpr double WIDTH = 600;
constexpr double RIBBON = 440;
constexpr double METER_X = 143;  // from the middle to each end
constexpr double METER_Y = 155;
constexpr double GAINS_Y = 177;
constexpr double GAINS_BELOW_WORDS = 208;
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

// The cast keeps the fraction: 30 of 200 is 0.15, where whole numbers would give 0. If needed is 0
// the result isn't finite, which ExpMeter::setValue takes for 0.
double part(std::int64_t experience, std::int64_t needed) { return double(experience) / needed; }

}  // namespace

void EndOfGamePopup::init() {
    // This step stays open until setExternalData completes it, since the background depends on who
    // has won.
    addLoadStep(RESULT);
    for (const char* sheet : {"ui-victoryPopup", "ui-rankedresults"}) preloadSheet(sheet);
}

void EndOfGamePopup::setExternalData(DataMapPtr data) {
    // Both records are read before data is moved away below, after which it must not be used here.
    result_ = data->get<wire::MatchRedeemed>(RESULT);
    if (data->has("replay")) replay_ = data->get<ReplayEnd>("replay");
    SpecialPopupView::setExternalData(std::move(data));
    // The picture is asked for before the step is completed; the other way round, loading could
    // count as done without it.
    preloadBackground(result_.victory ? "background/qm_matchend_victory_popup_flat.png"
                                      : "background/qm_matchend_defeat_popup_flat.png");
    completeLoadStep(RESULT);
}

void EndOfGamePopup::compose() {
    // A lost puzzle shows no result at all.
    if (tutorial_->isPuzzleMatch() && !result_.victory) return close();
    composeShaded();
    ignoreShroud();
    if (result_.victory) {
        add(injector_->instantiate<Fireworks>(), -525, -450);
        sound_->playSound(SoundKey::VICTORY, {.refId = "victory", .isInGame = true});
    }
    content_ = addGroup();
    // The background goes into the group too, so that the whole page grows from its middle when
    // content_ is scaled.
    content_->add(background_);
    content_->setY(-RISE);
    addTitle();
    // This has to come before addGains, which looks at meter_ to find its height on the page and
    // may then raise content_ further.
    addExperience();
    addGains();
    sound_->playSound(SoundKey::WINDOW_APPEAR);
    sound_->playSting(result_.victory ? "victory_sting_new" : "defeat_v2");
    tweener_->from(content_, APPEARING, {{platform::SCALE, 0.01}}, {.ease = Ease::BOUNCE_OUT});
    after(METER_DELAY, &EndOfGamePopup::fillMeter);
}

std::string EndOfGamePopup::title() const {
    // A tie comes first, so a replay of a tied match names no winner.
    if (result_.isTie) return localeText("victory.tie");
    if (replay_) return localeText("replay.winner", {replay_->winner});
    return localeText(result_.victory ? "victory.victory" : "victory.defeat");
}

void EndOfGamePopup::addTitle() {
    content_->addLabel(title(), 0, 72, {.size = 40, .widest = RIBBON});
    if (externalData()->get<bool>("connectionFail")) {
        content_->addText(localeText("level.connectionError"), -200, 130, {.width = 400});
    }
}

void EndOfGamePopup::addExperience() {
    // An answer without experience counts as a gain of 0. Then meter_, level_ and levelUp_ stay
    // null, and words take the place of the bar.
    const auto gain = result_.expData.value_or(wire::GainedExperience());
    if (gain.amount == 0) return addWords();
    const TextStyle label{.size = 20, .color = Letters::BROWN, .align = TextAlign::LEFT};
    content_->addText(localeText("exp.title", {std::to_string(gain.amount)}), -METER_X,
                      METER_Y - 27, label);
    // The box is 120 wide and ends at METER_X, so the level lines up with the right end of the
    // bar, as the gain does with the left.
    level_ = content_->addText(
        {}, METER_X - 120, METER_Y - 27,
        {.size = 20, .color = Letters::BROWN, .align = TextAlign::RIGHT, .width = 120});
    level_->setText(localeText("level.title", {std::to_string(gain.startLevel)}));
    meter_ = content_->add(injector_->instantiate<ExpMeter>(), -METER_X, METER_Y);
    meter_->setValue(part(gain.startExp, gain.startMaxExp));
    levelUp_ = centre(content_->addText(localeText("levelup.level"), 0, METER_Y + 9, {.size = 32}));
    // It is made now but shown only by onLevelUp.
    levelUp_->setVisible(false);
    // Often this is empty; when it isn't, onLevelUp leaves its own line out, as both belong at
    // LEVEL_Y.
    content_->addText(reason(), -WIDTH / 2, LEVEL_Y, {.size = 22, .width = WIDTH});
}

std::string EndOfGamePopup::reason() const {
    if (!result_.isDeserted) return {};
    return localeText(result_.victory ? "endGame.deserted.victory" : "endGame.deserted.defeat");
}

/// Lessons bring no experience, but Dame Maud has something to say. Other matches were too short,
/// or the player has learned all that a day can teach.
std::string EndOfGamePopup::words() const {
    if (replay_) {
        return localeText(replay_->turnCount == 1 ? "replay.length.one" : "replay.length",
                          {std::to_string(replay_->turnCount)});
    }
    if (!reason().empty()) return reason();
    if (result_.scenario.empty()) {
        // One that was too short would bring no points either.
        if (points_->earned() > 0 || points_->capped()) return localeText("endGame.learnedEnough");
        // The tournament text is for a sealed match that wasn't won; current() may be null, so it
        // is tested first.
        const bool counts = !result_.victory && match_->current() && match_->current()->isSealed;
        return localeText(counts ? "endGame.tooShort.tournament" : "endGame.tooShort");
    }
    const std::string words =
        localeText(result_.victory ? "nux.won." + result_.scenario : "nux.lost");
    // A scenario that has no text of its own gets the general one.
    return words.empty() ? localeText("nux.won") : words;
}

void EndOfGamePopup::addWords() {
    // Outside a replay, an answer that lacks expData altogether gets no words, unlike one that
    // holds a gain of 0.
    if (!replay_ && !result_.expData) return;
    const auto text = content_->addText(
        words(), -METER_X, METER_Y, {.size = 24, .color = Letters::BROWN, .width = 2 * METER_X});
    // The words are centred on the height of 177, however many lines they take: a text 60 high
    // begins at 147.
    text->setY(METER_Y + 22 - text->measure().height / 2);
}

void EndOfGamePopup::addGains() {
    const auto ranked = result_.rankedData.value_or(wire::RankedResults());
    // Stars can be negative after a loss; 0 means that the ladder has no part in this result.
    const std::int32_t stars = ranked.scoreEarned;
    const auto row = content_->addGroup(0, meter_ ? GAINS_Y : GAINS_BELOW_WORDS);
    if (stars != 0) {
        addGain(*row, stars > 0 ? "rankedStarNew" : "rankedStarEmpty",
                result_.victory ? 0.53 : 0.66, stars);
    }
    if (points_->earned() > 0) {
        addGain(*row, "cardPointIconPopup", 0.42, points_->earned())->setY(8);
    } else if (points_->capped()) {
        addCap(*row);
    }
    // Leaving here also keeps the width that is divided by below from being that of an empty row.
    if (row->children().empty()) return;
    if (stars != 0 && ranked.winStreak) {
        row->addText(localeText("endGame.winStreak"), row->width() + APART, 17,
                     {.size = 20, .color = Letters::BROWN, .align = TextAlign::LEFT});
    }
    // A row that is too wide shrinks to PAGE: at 430 it is drawn at 0.8 and takes up 344. A
    // narrower one keeps its size.
    row->setScale(std::min(1.0, PAGE / row->width()));
    row->setX(-row->width() / 2);
    if (stars != 0) content_->setY(-RISE_WITH_STARS);
}

std::shared_ptr<platform::Image> EndOfGamePopup::addGain(Group& row, const char* picture,
                                                         double scale, std::int32_t amount) {
    constexpr double GAP = 10;
    // The row's width so far tells where the next gain begins, so gains have to be added from left
    // to right.
    const double left = row.children().empty() ? 0 : row.width() + APART;
    const auto icon = row.addImage(picture, left, 0);
    icon->setScale(icon->scaleX() * scale);
    // Only the plus has to be written, as a negative number brings its own sign.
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
    // A meter exists only if experience was gained, so expData holds a value here.
    const wire::GainedExperience& gain = *result_.expData;
    const bool isLevelUp = gain.endLevel > gain.startLevel;
    // On a level-up the target lies beyond 1. From 80 of 100 to 30 of 200 the bar runs from 0.8 to
    // 1.15: it fills up, starts again and stops at 0.15. It goes round once even if several levels
    // were gained.
    const double target =
        isLevelUp ? 1 + part(gain.endExp, gain.endMaxExp) : part(gain.endExp, gain.startMaxExp);
    // This must be set before the tween starts, because the bar reports the moment it passes 1
    // only once.
    if (isLevelUp) meter_->onFull = [this] { onLevelUp(); };
    tweener_->to(meter_, FILLING, {{VALUE, target}},
                 {.onComplete = life().guard([this, isLevelUp, target] {
                     // A level that has just begun is empty, not full.
                     if (isLevelUp) meter_->setValue(target - 1);
                     finish();
                 })});
}

void EndOfGamePopup::onLevelUp() {
    const std::string level = std::to_string(result_.expData->endLevel);
    sound_->playSound(SoundKey::GAIN_STAR);
    level_->setText(localeText("level.title", {level}));
    levelUp_->setVisible(true);
    tweener_->from(levelUp_, 1, {{platform::SCALE, 0.01}}, {.ease = Ease::ELASTIC_OUT});
    // The level itself has been updated above; only the sentence about it is left out.
    if (!reason().empty()) return;  // which stands there
    const auto reached = content_->addText(localeText("level.desc", {level}), -WIDTH / 2, LEVEL_Y,
                                           {.size = 22, .width = WIDTH});
    tweener_->from(reached, 0.1, {{platform::ALPHA, 0}}, {.delay = FILLING});
}

void EndOfGamePopup::finish() {
    // Without a level-up this fades a text that was never visible, which does no harm.
    if (levelUp_) tweener_->to(levelUp_, 0.3, {{platform::ALPHA, 0}}, {.delay = 0.7});
    // The popup asks for closing taps only from here on, when the bar has come to rest or there is
    // none.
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
