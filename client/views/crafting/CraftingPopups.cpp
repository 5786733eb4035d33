/*
 * Builds the six popups of the crafting flow on one base: init loads the shared sheet and a
 * background of the popup's own, and compose picks the texts and hands them to ask or inform. The
 * confirm popups go through ask, which adds two buttons, and the result popups through inform,
 * which closes on a tap. What they show comes from the external data, so whoever opens one must
 * supply the values its compose reads, such as "cardTitle" and "price". Confirming only dispatches
 * the answer; no card or balance is changed here.
 */
#include <string>

#include "base/Util.h"
#include "client/core/servers/ServerConfigData.h"
#include "client/ui/button/BitmapTextButton.h"
#include "client/views/popups/SpecialPopupView.h"

namespace quill {

/// What the scribe asks before a card is written or scraped off, and what came of it: a picture of
/// the desk with a few words below it.
class CraftingPopup : public SpecialPopupView {
protected:
    explicit CraftingPopup(std::string picture) : picture_(std::move(picture)) {}
    void init() override;

    void say(const std::string& text);
    /// Without buttons a tap anywhere closes it.
    void inform(const std::string& text);
    void ask(const std::string& text, const std::string& confirm, std::string_view confirmPicture,
             const std::string& cancel);
    /// The text of the key in the words of the currency, with the card and its price.
    std::string offer(const std::string& key) const;
    /// The ending of keys whose texts speak of card points.
    std::string points(bool isCP) const { return isCP ? ".cp" : ""; }
    bool usesPoints() const;

private:
    // The varying part of the background's file name: "create_results" loads
    // background/qm_cardcollection_popup_create_results.png.
    std::string picture_;
    Inject<ServerConfigData> server_;
};

class CraftConfirmPopup : public CraftingPopup {
public:
    CraftConfirmPopup() : CraftingPopup("create_confirm") {}
    void compose() override;
};
class CraftResultsPopup : public CraftingPopup {
public:
    CraftResultsPopup() : CraftingPopup("create_results") {}
    void compose() override;
};
class DisenchantConfirmPopup : public CraftingPopup {
public:
    DisenchantConfirmPopup() : CraftingPopup("disenchant_confirm") {}
    void compose() override;
};
class DisenchantResultsPopup : public CraftingPopup {
public:
    DisenchantResultsPopup() : CraftingPopup("disenchant_results") {}
    void compose() override;
};
class CleanupConfirmPopup : public CraftingPopup {
public:
    // Shares its picture with DisenchantConfirmPopup, so a change to that image shows in both.
    CleanupConfirmPopup() : CraftingPopup("disenchant_confirm") {}
    void compose() override;
};
class CleanupResultsPopup : public CraftingPopup {
public:
    CleanupResultsPopup() : CraftingPopup("cleanup_results") {}
    void compose() override;
};

INJECTABLE(CraftConfirmPopup)
INJECTABLE(CraftResultsPopup)
INJECTABLE(DisenchantConfirmPopup)
INJECTABLE(DisenchantResultsPopup)
INJECTABLE(CleanupConfirmPopup)
INJECTABLE(CleanupResultsPopup)

namespace {

constexpr double TEXT_Y = 12;
constexpr double TEXT_WIDTH = 360;
constexpr double TEXT_HEIGHT = 110;
// In the picture.
constexpr double CANCEL_X = 58;
constexpr double CONFIRM_X = 236;
constexpr double BUTTONS_Y = 381;

}  // namespace

void CraftingPopup::init() {
    preloadSheet("ui-collection");
    preloadBackground("background/qm_cardcollection_popup_" + picture_ + ".png");
}

// Shards and card points exclude each other, and this flag picks the wording. The result popups do
// not ask it; where their wording differs they go by the "isCP" in their data.
bool CraftingPopup::usesPoints() const { return !server_->useShards; }

void CraftingPopup::say(const std::string& text) {
    SpecialPopupView::compose();
    // Starts at size 26 and goes down one step at a time until the text is no higher than
    // TEXT_HEIGHT. A text that fits at once keeps its 26.
    const auto words = addLabel(text, 0, TEXT_Y, {.size = 26, .width = TEXT_WIDTH});
    while (words->measure().height > TEXT_HEIGHT) words->setSize(words->format().size - 1);
}

void CraftingPopup::inform(const std::string& text) {
    say(text);
    closeOnTap();
}

void CraftingPopup::ask(const std::string& text, const std::string& confirm,
                        std::string_view confirmPicture, const std::string& cancel) {
    say(text);
    // The button constants count from the corner of the picture, while children are placed from
    // its centre, hence the subtraction. With a centerX() of 200, CONFIRM_X 236 would become 36.
    const double y = BUTTONS_Y - centerY();
    addButton("cancelCraftDialog", localeText(cancel), CANCEL_X - centerX(), y,
              {.sound = ClickSounds::NONE}, [this] { closeFromButton(); });
    // The picture's name is passed in since it differs between writing and scraping off.
    addButton(confirmPicture, localeText(confirm), CONFIRM_X - centerX(), y,
              {.sound = ClickSounds::NAVIGATE}, [this] { dispatchConfirm(); });
}

std::string CraftingPopup::offer(const std::string& key) const {
    // With points, "collection.dialog.body.craft" becomes "collection.dialog.body.craft.cp", so
    // both keys must exist. The title is the first argument and the price the second, and the
    // texts depend on that order.
    return localeText(key + points(usesPoints()),
                      {externalData()->text("cardTitle"),
                       NumberUtil::commas(externalData()->get<std::int32_t>("price"))});
}

void CraftConfirmPopup::compose() {
    ask(offer("collection.dialog.body.craft"), "collection.dialog.confirm.craft",
        "confirmCraftButton", "collection.dialog.cancel.craft");
}

void CraftResultsPopup::compose() {
    inform(localeText("craft.result", {externalData()->text("cardTitle")}));
}

void DisenchantConfirmPopup::compose() {
    // Names the decks that would lose a copy. If it is empty no warning is added; otherwise the
    // warning starts a new line and counts towards the height that say shrinks to.
    const std::string decks = externalData()->text("decks");
    const std::string loss =
        decks.empty() ? "" : "\n" + localeText("collection.dialog.decksLoseCopy", {decks});
    ask(offer("collection.dialog.body.disenchantCard") + loss,
        "collection.dialog.confirm.disenchantCard" + points(usesPoints()),
        "confirmDisenchantButton", "collection.dialog.cancel.disenchantCard");
}

void DisenchantResultsPopup::compose() {
    inform(localeText("collection.disenchantCardResult" + points(externalData()->get<bool>("isCP")),
                      {NumberUtil::commas(externalData()->get<std::int32_t>("total"))}));
}

void CleanupConfirmPopup::compose() {
    // Bypasses offer, because a cleanup has no single card or price to name; only the ending of
    // the key follows the currency.
    ask(localeText("collection.dialog.body.cleanup" + points(usesPoints())),
        "collection.dialog.confirm.cleanup", "confirmDisenchantButton",
        "collection.dialog.cancel.disenchantCard");
}

void CleanupResultsPopup::compose() {
    // Arrives as finished text and is inserted as it is, unlike the "total" above, which is a
    // number formatted here.
    const std::string earned = externalData()->text("earned");
    // The points text takes only the earnings, while the other takes the card count first and then
    // the earnings. "cardCount" is therefore read only when "isCP" is false.
    if (externalData()->get<bool>("isCP")) return inform(localeText("cleanup.result.cp", {earned}));
    inform(localeText("cleanup.result",
                      {std::to_string(externalData()->get<std::int32_t>("cardCount")), earned}));
}

}  // namespace quill
