/*
 * Shows how a tournament run stands after a match, in two popups that share a base. The base reads
 * the results from the server's message, gathers background, title and games in one group, and
 * lets that group grow. The popup for a finished run shows all results and closes on a tap. The
 * other holds back the last result, turns it over after a moment, and only then lets a tap close
 * it.
 */
#include <vector>

#include "client/framework/config/PlatformConstants.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/views/draft/DraftGames.h"
#include "client/views/popups/SpecialPopupView.h"
#include "wire/messages/Tournaments.h"

namespace quill {

/// How a run stands after a match. It is opened with the server's message, as "draft".
class DraftResultPopup : public SpecialPopupView {
protected:
    std::vector<bool> results() const;
    /// All that it shows springs from its middle.
    std::shared_ptr<Group> addContent(const char* titleKey);
    std::shared_ptr<DraftGames> addGames(Group& content, const std::vector<bool>& known) const;
    void grow(const std::shared_ptr<Group>& content);
};

/// A run is over.
class DraftCompleteView : public DraftResultPopup {
protected:
    void init() override;
    void compose() override;

private:
    Inject<PlatformConstants> platform_;
};

/// A run goes on. The last match shows its result after a moment; until then the window stays.
class DraftEndGameView : public DraftResultPopup {
protected:
    void init() override;
    void compose() override;

private:
    void turnLast();

    std::shared_ptr<DraftGames> games_;
};

INJECTABLE(DraftCompleteView)
INJECTABLE(DraftEndGameView)

using platform::Ease;
using platform::SCALE_X;
using platform::SCALE_Y;

namespace {

constexpr double TITLE_Y = -78;
constexpr double GAMES_Y = -4;
constexpr double WORDS_Y = 113;
constexpr double SMALL = 0.05;

}  // namespace

std::vector<bool> DraftResultPopup::results() const {
    // The message may carry no results; callers then get an empty list and must not take its last
    // element unchecked.
    return externalData()->get<wire::DraftResult>("draft").gameResults.value_or(
        std::vector<bool>());
}

std::shared_ptr<Group> DraftResultPopup::addContent(const char* titleKey) {
    const auto content = addGroup();
    // The background joins the group so that it grows together with the words, and it goes in
    // first so that it lies beneath them.
    content->add(background_);
    content->addLabel(localeText(titleKey), 0, TITLE_Y, {.size = 38});
    return content;
}

std::shared_ptr<DraftGames> DraftResultPopup::addGames(Group& content,
                                                       const std::vector<bool>& known) const {
    // The count comes from all results and not from those known, so the row keeps its full width
    // while the last game is still hidden.
    const std::size_t count = results().size();
    const auto games =
        content.addPart<DraftGames>(-DraftGames::STEP * double(count) / 2 - 6, GAMES_Y);
    games->setGames(known, count);
    return games;
}

void DraftResultPopup::grow(const std::shared_ptr<Group>& content) {
    sound_->playSound(SoundKey::WINDOW_APPEAR);
    // The tween starts at a hundredth of the size and ends at the scale the group has now.
    tweener_->from(content, 0.3, {{SCALE_X, 0.01}, {SCALE_Y, 0.01}});
}

void DraftCompleteView::init() {
    preloadSheet("ui-draft");
    preloadBackground("background/qm_draft_popup_complete.png");
}

void DraftCompleteView::compose() {
    SpecialPopupView::compose();
    closeOnTap();
    const auto content = addContent("sealedDeck.complete.title");
    addGames(*content, results());
    content->addLabel(
        localeText(platform_->isPC() ? "sealedDeck.complete.body.pc" : "sealedDeck.complete.body"),
        0, WORDS_Y, {.size = 24});
    grow(content);
}

void DraftEndGameView::init() {
    requireCms();
    preloadSheet("ui-draft");
    preloadBackground("background/qm_draft_popup_bonus.png");
}

void DraftEndGameView::compose() {
    SpecialPopupView::compose();
    ignoreShroud();
    const auto content = addContent("sealedDeck.update.title");
    std::vector<bool> known = results();
    // Holds back the newest result: won, lost, won is shown as won, lost and one open game. An
    // empty list is left alone, as pop_back() needs an element.
    if (!known.empty()) known.pop_back();
    games_ = addGames(*content, known);
    grow(content);
    after(0.5, &DraftEndGameView::turnLast);
}

void DraftEndGameView::turnLast() {
    // Without a last game there is nothing to turn over, so the popup may close at once. This also
    // keeps back() below from being called on an empty list.
    if (!games_->last()) return closeOnTap();
    const bool isWon = results().back();
    const auto before = turnAboutMiddle(games_->last());
    const auto now = turnAboutMiddle(games_->addOverLast(isWon));
    // The result already lies in place but stays unseen until the open game has shrunk away.
    now->setVisible(false);
    const auto show = [this, isWon, before, now] {
        sound_->playSound(isWon ? SoundKey::GAIN_STAR : SoundKey::STAR_DISAPPEAR);
        before->setVisible(false);
        now->setVisible(true);
        tweener_->from(
            now, 0.5, {{SCALE_X, SMALL}, {SCALE_Y, SMALL}},
            {.ease = Ease::BOUNCE_OUT, .onComplete = life().guard([this] { closeOnTap(); })});
    };
    // The two tweens run one after the other: the open game shrinks for 0.45 seconds, then show()
    // swaps the pictures and the result grows for 0.5. Only the end of the second lets a tap close
    // the window, about 1.45 seconds after compose().
    tweener_->to(before, 0.45, {{SCALE_X, SMALL}, {SCALE_Y, SMALL}},
                 {.ease = Ease::SINE_IN, .onComplete = life().guard(show)});
}

}  // namespace quill
