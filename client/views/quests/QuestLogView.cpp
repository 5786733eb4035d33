/*
 * Shows the player's quests as a scrolling list, with a countdown to the next one and, when there
 * is room, a row that offers one for sale. init makes the popup wait for the quests; compose
 * builds the fixed parts, the list and the countdown, and refresh fills them from UserQuestsModel.
 * Later changes arrive as QuestEvent::UPDATED, which runs refresh again. Rows come from
 * DrawQuestEntry, and their wish to be deleted leads back to askToDelete.
 */
#include "client/controller/DialogPopupController.h"
#include "client/controller/StateController.h"
#include "client/controller/StateEvent.h"
#include "client/controller/WindowEvent.h"
#include "client/core/quests/UserQuest.h"
#include "client/core/quests/UserQuestsModel.h"
#include "client/core/servers/ServerConfigData.h"
#include "client/core/tutorial/TutorialProgress.h"
#include "client/framework/localization/TimerDisplay.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/ui/Countdown.h"
#include "client/ui/list/List.h"
#include "client/views/popups/SpecialPopupView.h"
#include "client/views/quests/DrawQuestEntry.h"
#include "rules/play/tutorial/NuxEvent.h"
#include "rules/play/tutorial/NuxModel.h"

namespace quill {

/// What the hare has nailed up for the player: their quests, when the next one comes, and one that
/// can be bought.
class QuestLogView : public SpecialPopupView {
protected:
    void init() override;
    void compose() override;

private:
    void addRows();
    void addCountdown();
    void refresh();
    std::shared_ptr<platform::DisplayObject> drawRow(const QuestPtr& quest);
    void askToDelete(const std::string& quest);

    Inject<DrawQuestEntry> entries_;
    Inject<NuxModel> nux_;
    Inject<ServerConfigData> serverConfig_;
    Inject<TimerDisplay> times_;
    Inject<TutorialProgress> lessons_;
    Inject<UserQuestsModel> quests_;
    List<QuestPtr> list_;
    std::shared_ptr<platform::Text> nothing_;
    std::shared_ptr<Countdown> next_;
};

INJECTABLE(QuestLogView)

namespace {

constexpr const char* DATA = "data";

/// The lines of the page fit both.
struct Rows {
    double top;  // from the middle of the screen
    double pitch;
};
// For one or two rows: a pitch of 180 leaves gaps of 50 between rows 130 high.
constexpr Rows FEW{-162, 180};
// From three rows on the gaps shrink to 5. Three rows then take 405 of the list's height of 420,
// and more have to scroll.
constexpr Rows MANY{-202, 135};
constexpr std::size_t ENOUGH = 3;
// -162 + 65 = -97, the middle of the first row in the FEW layout.
constexpr double FIRST_MIDDLE = FEW.top + DrawQuestEntry::HEIGHT / 2;
constexpr platform::Point BACK{-492, -272};

}  // namespace

void QuestLogView::init() {
    preloadBackground("background/qm_quest_log_2.png");
    for (const char* sheet : {"ui-questLog", "ui-options"}) preloadSheet(sheet);
    requireCms();
    // The step is added before the model is asked, so that both ways on have it to complete: at
    // once when the quests are there, otherwise through the callback of load.
    addLoadStep(DATA);
    if (quests_->isLoaded()) return completeLoadStep(DATA);
    quests_->load(completeOrAbandon(DATA));
}

void QuestLogView::compose() {
    // Leaves before anything is built, so no listener is added and no quest is marked as seen.
    if (states_->loading()) return close();
    composeWithoutBlur();
    onTap(*background_, [this] { closeWithSound(); });
    nux_->complete("Track_ShowQuestsPopup");
    // Until then the server wasn't asked.
    quests_->checkCache();
    addLabel(localeText("questLog.title"), 0, -251, {.size = 44});
    addButton("backButton", localeText("hud.back"), BACK.x, BACK.y, {.sound = ClickSounds::NONE},
              [this] { closeWithSound(); });
    nothing_ = addLabel(localeText("quests.noQuests"), 0, FIRST_MIDDLE, {.color = Letters::BROWN});
    addRows();
    addCountdown();
    listen(QuestEvent::UPDATED, &QuestLogView::refresh);
    listen(StateEvent::SWITCH_STATE, &QuestLogView::close);
    // Uses nothing_, list_ and next_, so it has to come after all three are made.
    refresh();
    // Opening the page is not enough for this step: the quests must be loaded by now.
    if (quests_->isLoaded()) nux_->complete("ShowQuests");
    send(NuxEvent::QUESTS_DRAWN);
}

void QuestLogView::addRows() {
    constexpr double HEIGHT = 420;
    // The ordinal keeps two quests of the same name apart, as in "2|name" and "3|name".
    const auto keyOf = [](const QuestPtr& quest) {
        return std::to_string(quest->ordinal) + "|" + quest->name;
    };
    list_ = addList<QuestPtr>(-DrawQuestEntry::WIDTH / 2, MANY.top, DrawQuestEntry::WIDTH, HEIGHT,
                              {.scrollY = true},
                              {.key = keyOf,
                               .draw = [this](const QuestPtr& quest) { return drawRow(quest); },
                               .update =
                                   [this](platform::DisplayObject& row, const QuestPtr& quest) {
                                       // The cast holds because drawRow returns what create has
                                       // made, a QuestEntry.
                                       entries_->update(static_cast<QuestEntry&>(row), *quest);
                                   }});
}

std::shared_ptr<platform::DisplayObject> QuestLogView::drawRow(const QuestPtr& quest) {
    // Drawn before markSeen, so the row is made from the quest as it was until now. The row for
    // sale is not a quest of the model and is not marked.
    const auto row = entries_->create(*quest, cmsVersion(),
                                      [this](const std::string& name) { askToDelete(name); });
    // The row goes on showing that it is new.
    if (!quest->isPurchase) quests_->markSeen(*quest);
    return row;
}

void QuestLogView::addCountdown() {
    next_ = addPart<Countdown>(0, 254, TextStyle{.size = 26}, [this](double seconds) {
        return localeText("quest.nextTimer", {times_->getTimerDisplay(seconds)});
    });
    next_->setTouchable(false);
}

void QuestLogView::refresh() {
    // A list of its own: the row for sale is added here and does not reach the model's list.
    auto rows = quests_->all();
    // The words and the layout go by the player's own quests, so both are settled before the row
    // for sale is added. Without quests the list starts at -162 + 180 = 18, and the offer stands
    // below the words.
    nothing_->setVisible(rows.empty());
    const Rows& place = rows.size() < ENOUGH ? FEW : MANY;
    list_->setLayout(
        {.scrollY = true, .cellWidth = DrawQuestEntry::WIDTH, .cellHeight = place.pitch});
    // Without quests these words are the first row.
    list_->setY(place.top + (rows.empty() ? place.pitch : 0));
    const bool isForSale =
        serverConfig_->newQuestSilverPrice != 0 && lessons_->isAllTutorialMatchComplete();
    // With at most one quest, the offer makes no more than two rows, and the FEW layout chosen
    // above still fits.
    if (rows.size() < 2 && isForSale) {
        const auto sale = std::make_shared<UserQuest>();
        sale->isPurchase = true;
        rows.push_back(sale);
    }
    list_.setRows(std::move(rows));

    const double wait = quests_->untilNextQuest();
    next_->setVisible(wait > 0);
    if (wait > 0) next_->start(wait, [this] { quests_->load(); });
}

void QuestLogView::askToDelete(const std::string& quest) {
    sound_->playSound(SoundKey::UI_NAVIGATE);
    if (!quests_->canDelete()) {
        dialogs_->basic(localeText("questLog.delete.tomorrow"));
        return;
    }
    const auto question =
        dialogs_->confirmWithKeys("questLog.delete.body", "questLog.delete.cancel",
                                  "questLog.delete.confirm", DialogPopupController::loss());
    // The name is captured by value, since the answer comes after this method has returned. life()
    // ties the listener to this page.
    question->events().listen(WindowResult::CONFIRMED, life(),
                              [this, quest] { quests_->deleteQuest(quest); });
}

}  // namespace quill
