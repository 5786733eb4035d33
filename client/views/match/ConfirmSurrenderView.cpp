/*
 * Shows a small window with two buttons, one to give up the match and one to go back to it.
 * Confirming closes the window and sends an event, so the surrender itself is left to whoever
 * listens; cancelling just closes it. The end or reset of the match abandons the question.
 */
#include "client/controller/MenuEvent.h"
#include "client/views/popups/SpecialPopupView.h"
#include "rules/play/turns/VictoryEvent.h"
#include "rules/state/match/MatchEvent.h"

namespace quill {

/// Asks whether the player really gives up the match.
class ConfirmSurrenderView : public SpecialPopupView {
protected:
    void init() override;
    void compose() override;

private:
    void surrender();
};

INJECTABLE(ConfirmSurrenderView)

namespace {

constexpr double BUTTON_Y = 164;

}  // namespace

void ConfirmSurrenderView::init() {
    preloadSheet("ui-hud");
    preloadBackground("background/qm_hud_confirmation_surrender.png");
    // The match may end while the player still thinks about it.
    listen(VictoryEvent::FINALIZED, &ConfirmSurrenderView::abandon);
    listen(MatchEvent::RESET, &ConfirmSurrenderView::abandon);
}

void ConfirmSurrenderView::compose() {
    composeWithoutBlur(Shrouds::INVISIBLE);
    centre(addText(localeText("surrender.confirm.text"), 0, 112, {.size = 28, .width = 350}));
    addButton("hudSurrenderConfirm", localeText("surrender.confirm"), 5, BUTTON_Y,
              {.size = 24, .sound = ClickSounds::NAVIGATE}, [this] { surrender(); });
    addButton("hudSurrenderCancel", localeText("surrender.cancel"), -165, BUTTON_Y,
              {.size = 24, .sound = ClickSounds::NONE}, [this] { closeFromButton(); });
}

void ConfirmSurrenderView::surrender() {
    // Closing comes first, so that those who act on the event find the window already told to go.
    close();
    send(MenuEvent::SURRENDER_CONFIRMED);
}

}  // namespace quill
