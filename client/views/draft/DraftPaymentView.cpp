/*
 * Builds the popup that offers entry to a tournament, and starts the run. When composed it notes
 * the mode that is running, prints the words and prizes of that mode, and adds one button for a
 * free entry, points or silver. A paid button checks the balance first and then asks the player.
 * Whichever way is taken, the entry goes through start(), which looks at the event once more
 * before loading. The popup stays open after that call and closes when the DRAFT_STARTED event
 * arrives.
 */
#include <cstdint>
#include <string>

#include "base/Util.h"
#include "client/controller/DialogPopupController.h"
#include "client/controller/WindowEvent.h"
#include "client/core/content/LocalizedCMSText.h"
#include "client/core/currencies/ShowNotEnoughCP.h"
#include "client/core/draft/StartDraft.h"
#include "client/core/draft/TournamentEventsModel.h"
#include "client/core/draft/TournamentModesModel.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/ui/button/BitmapTextButton.h"
#include "client/views/draft/DraftPrizes.h"
#include "client/views/packs/DrawPack.h"
#include "client/views/popups/SpecialPopupView.h"

namespace quill {

enum class Currency;

/// Says what the tournament of these days is about, and lets the player enter it.
class DraftPaymentView : public SpecialPopupView {
protected:
    void init() override;
    void onContent() override;
    void compose() override;

private:
    std::string title() const;
    std::string body() const;
    void addEntry();
    void addPay(const char* key, const std::string& label, Click pay);
    /// Before anything is paid.
    void ask(const char* textKey, std::int32_t price, Click pay);
    void payWithPoints();
    void paySilver();
    bool canPay(std::int32_t price, Currency currency);
    void start(const char* currency, std::int32_t silver = 0, bool isExchange = false);

    Inject<DraftPrice> price_;
    Inject<DrawPack> packs_;
    Inject<LocalizedCMSText> texts_;
    Inject<ShowNotEnoughCP> shortage_;
    Inject<StartDraft> start_;
    Inject<TournamentEventsModel> events_;
    std::string mode_;  // of the tournament that this is about
};

INJECTABLE(DraftPaymentView)

namespace {

constexpr double TITLE_Y = -78;
constexpr double BODY_Y = 6;
constexpr double BODY_WIDTH = 560;
constexpr double PRIZES_Y = 56;
constexpr double BUTTON_Y = 222;

}  // namespace

void DraftPaymentView::init() {
    requireCms();
    preloadSheet("ui-draftLive");
    preloadBackground("background/qm_draft_popup_enter_live.png");
    listen(DRAFT_STARTED, &DraftPaymentView::close);
}

void DraftPaymentView::onContent() {
    // The pictures depend on the content version, so they are asked for here and not in init().
    // DraftPrizes needs them loaded by the time compose() shows it.
    for (const std::string& picture : packs_->pictures(cmsVersion())) preloadIfThere(picture);
}

void DraftPaymentView::compose() {
    SpecialPopupView::compose();
    // Kept as it was when the popup was built, so that start() can tell whether another tournament
    // has taken its place. It must be set before the prizes are shown, which are chosen by it.
    mode_ = events_->getTournamentMode();
    addLabel(title(), 0, TITLE_Y, {.size = 38});
    addLabel(body(), 0, BODY_Y, {.size = 23, .color = Letters::BROWN, .width = BODY_WIDTH});
    addPart<DraftPrizes>(0, PRIZES_Y)->show(mode_, cmsVersion());
    addEntry();
}

std::string DraftPaymentView::title() const {
    // Without a mode there is a general title under a fixed key. With one, its name completes the
    // key: a mode named "x" reads "tournamentMode.title.x".
    const TournamentMode* mode = price_->mode(cmsVersion());
    if (!mode) return localeText("sealed.payment.title.draftVersion");
    return texts_->getAndParse("tournamentMode.title." + mode->name, cmsVersion());
}

std::string DraftPaymentView::body() const {
    const bool isFree = price_->isFreeEntry(cmsVersion());
    const TournamentMode* mode = price_->mode(cmsVersion());
    if (!mode) {
        return localeText(
            isFree ? "sealed.payment.body_free.draftVersion" : "sealed.payment.body.draftVersion",
            {texts_->getAndParse("draft.gamesNeededText", cmsVersion())});
    }
    // The mode's elimination number fills the gap in its text, so 3 is passed as "3". The line
    // below depends only on whether the entry is free.
    return texts_->getAndParse("tournamentMode.body." + mode->name, cmsVersion(),
                               {std::to_string(mode->elimination)}) +
           "\n" +
           texts_->getAndParse(isFree ? "tournamentMode.subtext.free" : "tournamentMode.subtext",
                               cmsVersion());
}

void DraftPaymentView::addEntry() {
    const std::int32_t entries = price_->freeEntries();
    const auto addFree = [this](const std::string& label) {
        addPay("draftPayButtonFree_live", label, [this] { start(StartDraft::FREE); });
    };
    // The order of these cases decides what is offered, and there is one button at most. With
    // prices of 150 points and 100 silver only the points are shown. If neither price is above
    // zero, the entry is free as well.
    if (price_->isFreeEntry(cmsVersion())) {
        addFree(localeText(
            entries > 1 ? "sealed.payment.freeButtonPlural" : "sealed.payment.freeButton",
            {std::to_string(entries)}));
    } else if (price_->cardPoints(cmsVersion()) > 0) {
        addPay("draftPayButtonCP_live", NumberUtil::commas(price_->cardPoints(cmsVersion())),
               [this] { payWithPoints(); });
    } else if (price_->silver(cmsVersion()) > 0) {
        addPay("draftPayButtonBP_live", NumberUtil::commas(price_->silver(cmsVersion())),
               [this] { paySilver(); });
    } else {
        addFree(localeText("tournamentMode.free.enter"));
    }
}

void DraftPaymentView::addPay(const char* key, const std::string& label, Click pay) {
    // The button makes no sound of its own, because canPay() and start() play the one that fits
    // the outcome.
    addButton(key, label, 0, 0, {.sound = ClickSounds::NONE}, std::move(pay))->moveTo(0, BUTTON_Y);
}

void DraftPaymentView::ask(const char* textKey, std::int32_t price, Click pay) {
    const auto question = dialogs_->confirm(localeText(textKey, {NumberUtil::commas(price)}), {},
                                            localeText("tournamentMode.free.enter"));
    // Nothing is paid unless the player confirms. The listener is bound to this view's life, since
    // the callback uses the view.
    question->events().listen(WindowResult::CONFIRMED, life(), std::move(pay));
}

void DraftPaymentView::payWithPoints() {
    const std::int32_t price = price_->cardPoints(cmsVersion());
    if (canPay(price, Currency::CARD_POINTS)) {
        ask("draft.payment.points", price, [this] { start(StartDraft::CARD_POINTS); });
    }
}

void DraftPaymentView::paySilver() {
    const std::int32_t price = price_->silver(cmsVersion());
    if (canPay(price, Currency::SILVER)) {
        // The price is captured, so the silver handed on is the amount the player agreed to, even
        // if the model changes while the question is open.
        ask("draft.payment.silver", price, [this, price] { start(StartDraft::SILVER, price); });
    }
}

bool DraftPaymentView::canPay(std::int32_t price, Currency currency) {
    // A way out for a player who is short: it enters with points as the currency, marked as an
    // exchange, and with the silver that the callback is given. It is guarded because it may be
    // called after the popup has gone.
    const auto payWithSilver =
        life().guard([this](std::int32_t silver) { start(StartDraft::CARD_POINTS, silver, true); });
    if (shortage_->canPay(price, currency, {"draft", {}, 1, cmsVersion(), payWithSilver})) {
        return true;
    }
    sound_->playSound(SoundKey::DEAD_BUTTON);
    return false;
}

// The silver stays 0 for a free entry and for plain points; only a silver entry or an exchange
// passes an amount.
void DraftPaymentView::start(const char* currency, std::int32_t silver, bool isExchange) {
    if (isClosing()) return;
    // Another one may have begun, at another price.
    const bool isAnother = events_->getTournamentMode() != mode_;
    // A changed mode also closes the popup, since its words, prizes and price belong to the old
    // one. If the mode is the same but the event isn't in progress, the popup stays open after the
    // message.
    if (isAnother || !events_->isEventInProgress()) {
        sound_->playSound(SoundKey::DEAD_BUTTON);
        dialogs_->basic(localeText("tournament.eventOver"));
        if (isAnother) close();
        return;
    }
    sound_->playSound(SoundKey::UI_BATTLE);
    start_->load(currency, isExchange, cmsVersion(), silver);
}

}  // namespace quill
