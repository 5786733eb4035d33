#include "client/views/match/HudUpperCorners.h"

#include "client/controller/WindowController.h"
#include "client/core/controls/SpellInterfaceModel.h"
#include "client/core/match/MatchActivity.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/ui/Popover.h"
#include "client/ui/button/BitmapTextButton.h"
#include "client/views/match/ConfirmSurrenderView.h"
#include "client/views/match/HudTurnFlag.h"
#include "rules/play/turns/SuddenDeath.h"
#include "rules/play/turns/VictoryEvent.h"
#include "rules/state/actions/ActionPlaybackEvent.h"
#include "rules/state/match/IsTutorialStrategy.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/RealtimeEvent.h"
#include "rules/state/match/ReplayStrategy.h"
#include "rules/state/match/TurnEvent.h"

namespace quill {

INJECTABLE(HudUpperLeftV2)
INJECTABLE(HudUpperRightV2)

namespace {

constexpr platform::Point MENU{10, 62};
constexpr double MENU_WIDTH = 190, MENU_HEIGHT = 158, MENU_BORDER = 30;

}  // namespace

void HudUpperLeftV2::init() {
    dock(Dock::UPPER_LEFT);
    preloadSheet("ui-hud");
    listen(VictoryEvent::UPDATE, &HudUpperLeftV2::updateLabel);
    listen(ActionPlaybackEvent::UPDATE, &HudUpperLeftV2::updateLabel);
    listen(TurnEvent::NEW_TURN, &HudUpperLeftV2::updateLabel);
    listen(CARD_SELECTION_UPDATE, &HudUpperLeftV2::onCard);
}

void HudUpperLeftV2::compose() {
    if (!match_->current()) return;
    addPart<HudTurnFlag>(0, 90, HudTurnFlag::LEFT);
    addMenu();
    addButton("hudMenuButton", localeText("hud.options"), 19, -4, {.size = 22},
              [this] { menu_->open(); });
    if (replay_->isReplay()) {
        addButton("hudMenuButton", localeText("hud.back"), 119, -4,
                  {.size = 22, .sound = ClickSounds::NONE}, [this] { exit(); });
    }
    updateLabel();
}

bool HudUpperLeftV2::isMenuOpen() const { return menu_ && menu_->isOpen(); }

/// The hand lies before the menu, which therefore doesn't feel clicks there.
void HudUpperLeftV2::onCard() {
    if (isMenuOpen() && !cards_->isIdle()) menu_->close(ClickSounds::NONE);
}

void HudUpperLeftV2::addMenu() {
    menu_ = addPart<Popover>(MENU.x, MENU.y, Shrouds::INVISIBLE);
    menu_->addBox("hudOptionsBg", 0, 0, MENU_WIDTH, MENU_HEIGHT, MENU_BORDER);
    leaveButton_ = menu_->addButton("hudOptionsSurrender", {}, 15, 17,
                                    {.size = 24, .sound = ClickSounds::NONE}, [this] { leave(); });
    menu_->addButton("hudOptionsOptions", localeText("hud.moreOptions"), 15, 87, {.size = 24},
                     [this] { windows_->showWindow(Windows::OPTIONS); });
}

void HudUpperLeftV2::toggleMenu() {
    if (menu_) menu_->isOpen() ? menu_->close() : menu_->open();
}

bool HudUpperLeftV2::isOver() const { return activity_->isOver() || replay_->isReplay(); }

void HudUpperLeftV2::updateLabel() {
    if (leaveButton_) {
        leaveButton_->setText(localeText(isOver() ? "hud.exit" : "inGameMenu.surrender"));
    }
}

void HudUpperLeftV2::leave() {
    if (isOver()) return exit();
    sound_->playSound(ClickSounds::CONFIRM);
    windows_->showWindow<ConfirmSurrenderView>();
    menu_->close(ClickSounds::NONE);
}

void HudUpperLeftV2::exit() {
    sound_->playSound(SoundKey::BACK);
    send(MatchEvent::EXIT);
}

void HudUpperRightV2::init() {
    dock(Dock::UPPER_RIGHT);
    preloadSheet("ui-hud");
    listen(TurnEvent::NEW_TURN, &HudUpperRightV2::update);
    listen(TurnEvent::COUNTED, &HudUpperRightV2::update);
    listen(ActionPlaybackEvent::UPDATE, &HudUpperRightV2::update);
    listen(VictoryEvent::UPDATE, &HudUpperRightV2::update);
    listen(MatchEvent::MATCH_UPDATED, &HudUpperRightV2::update);
    listen(RealtimeEvent::RESYNC_COMPLETE, &HudUpperRightV2::update);
}

void HudUpperRightV2::compose() {
    if (!match_->current()) return;
    turnsLeft_ =
        addText({}, -212, 8, {.size = 20, .align = platform::TextAlign::RIGHT, .width = 200});
    turnsLeft_->setTouchable(false);
    const auto flag = addPart<HudTurnFlag>(0, 90, HudTurnFlag::RIGHT);
    flag->setX(-flag->width());
    update();
}

void HudUpperRightV2::update() {
    if (turnsLeft_ && match_->matchData()) turnsLeft_->setText(turnsLeft());
}

std::string HudUpperRightV2::turnsLeft() const {
    // A lesson is over long before, and hasn't explained it.
    if (tutorial_->isAnyTutorialMatch()) return {};
    if (!content_->flag("newSuddenDeath")) return {};
    const int turns = suddenDeath_->turnsLeft();
    if (turns == 1) return localeText("hud.turnsRemaining.last");
    return turns > 0 ? localeText("hud.turnsRemaining", {std::to_string(turns)})
                     : localeText("hud.suddenDeath");
}

}  // namespace quill
