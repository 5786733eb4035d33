/*
 * Opens the player's packs one at a time and hands their cards to the splash. A pack chosen by tap
 * or by drop goes through select; open asks the server while begin sends a parcel flying to the
 * book. Flight and answer run side by side, and reveal waits in ready_ until the parcel has
 * arrived and the cards are prepared. When the splash is closed, finish ends the opening, while a
 * pack without contents ends in putBack. opening_ holds the state of the running pack and keeps a
 * second one from starting.
 */
#include <algorithm>
#include <deque>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "base/MultiLoadCallback.h"
#include "client/controller/StateController.h"
#include "client/controller/WindowController.h"
#include "client/core/menus/HoldsBack.h"
#include "client/core/notifications/NotificationsModel.h"
#include "client/core/packs/OpenPack.h"
#include "client/core/packs/UnlockPack.h"
#include "client/core/packs/UserPacksModel.h"
#include "client/core/store/StoreDataLoader.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/ui/Brightness.h"
#include "client/ui/Figure.h"
#include "client/views/packs/DrawPack.h"
#include "client/views/packs/NewCardsSplash.h"
#include "client/views/packs/PackCarrier.h"
#include "client/views/packs/PackShelf.h"
#include "client/views/screens/MenuScreen.h"
#include "platform/display/Touch.h"
#include "rules/play/tutorial/NuxEvent.h"
#include "rules/play/tutorial/NuxModel.h"

namespace quill {

/// The player's packs on a shelf beside a desk at night, where they are opened one by one.
class OpenPacksScreen : public MenuScreen, public HoldsBack {
public:
    OpenPacksScreen();
    bool mayGoBack() override;
    void dispose() override;

protected:
    void init() override;
    void onContent() override;
    void compose() override;
    void loaded() override;
    void goBack() override;

private:
    using Packs = std::shared_ptr<UserPackGroup>;
    /// The pack that is being opened.
    struct Opening {
        Packs group;
        UserPack pack;
        std::shared_ptr<PackTile> parcel;               // on its way to the book
        std::optional<wire::PackOpened> contents = {};  // until they are the player's
        std::shared_ptr<Figure> wheel = {};             // while the server is silent
        // Set by the first hurry or by the arrival, so that later touches can't start the flight
        // anew.
        bool isArriving = false;
        // From here on the cards are collected: leaving must not collect them again, and touches
        // go to the splash instead of hurrying the parcel.
        bool isRevealed = false;
    };

    void onStoreReady();
    void onLoadFailed();
    /// The packs on the shelf, and the way back.
    void setEnabled(bool enabled);

    void select(const Packs& group);
    void open(const Packs& group, bool useSilverExchange);
    void begin(const Packs& group, const UserPack& pack);
    void onOpenedLate(const wire::PackOpened& contents);
    void showLate();
    std::shared_ptr<PackTile> addParcel(const Packs& group);
    void takeFromShelf(const Packs& group, const UserPack& pack);
    /// To the book, where it lies for a moment.
    void fly(double seconds, double lying);
    /// The player can't wait.
    void hurry();
    void onArrival();
    void waitForServer();
    void endWait();
    void onAnswer(const std::optional<wire::PackOpened>& contents);
    void reveal();
    void finish();
    void putBack();
    /// The shelf is as it was before.
    void endOpening();
    void leaveOpening();
    void onTouch(const platform::TouchEvent& event);

    Inject<DrawPack> tiles_;
    Inject<NuxModel> lessons_;
    Inject<OpenPack> opener_;
    Inject<RequestNotificationsOnStartup> notifications_;
    Inject<StoreDataLoader> store_;
    Inject<UnlockPack> unlocking_;
    Inject<UserPacksLoader> loader_;
    Inject<UserPacksModel> packs_;
    Inject<WindowController> windows_;

    std::shared_ptr<PackShelf> shelf_;
    std::shared_ptr<Group> flight_;  // below the ink
    std::shared_ptr<PackCarrier> carrier_;
    std::shared_ptr<NewCardsSplash> splash_;
    // Empty while no pack is being opened; select, showLate and mayGoBack go by that.
    std::optional<Opening> opening_;
    std::deque<wire::PackOpened> late_;  // not yet shown
    MultiLoadCallback ready_;            // the parcel has arrived, and so have the cards
};

INJECTABLE(OpenPacksScreen)

namespace {

using platform::Point;
using platform::SCALE_X;
using platform::SCALE_Y;

constexpr const char* STORE = "store";
constexpr const char* PARCEL = "parcel";
constexpr const char* CARDS = "cards";
constexpr std::string_view LESSONS = "mini_pack_nux";

constexpr Point BOOK{706, 292};  // the middle of the wheel above it
constexpr double SHRUNK = 0.87;  // a parcel on its way
constexpr double DIMMED = -0.4;  // below the wheel

constexpr double FLIGHT = 0.5;  // seconds
constexpr double LYING = 0.2;   // before the ink leaps

}  // namespace

OpenPacksScreen::OpenPacksScreen() : MenuScreen({"background/qm_inventory_bg.jpg"}) {}

// --- Loading

void OpenPacksScreen::init() {
    MenuScreen::init();
    preloadSheet("ui-openPacksSplash");
    addLoadStep(STORE);
    listen(StoreSystemEvent::CMS_READY, &OpenPacksScreen::onStoreReady);
    listen(StoreSystemEvent::LOAD_FAILED, &OpenPacksScreen::onLoadFailed);
    listen(PACK_OPENED_LATE, &OpenPacksScreen::onOpenedLate);
    store_->load();
    packs_->inProgress = false;
}

void OpenPacksScreen::onStoreReady() { completeLoadStep(STORE); }

void OpenPacksScreen::onLoadFailed() {
    // A failure after loading leaves the screen open.
    if (!isLoaded()) abandon();
}

void OpenPacksScreen::onContent() {
    auto packs = packs_->getAsList();
    if (const auto free = packs_->getTimedFreePack()) packs.push_back(free);
    // Only the packs the player has now, the free one included; loaded asks for the other
    // pictures.
    for (const Packs& group : packs) {
        preloadIfThere(tiles_->pictureOf(group->name, cmsVersion()));
    }
}

void OpenPacksScreen::loaded() {
    // Of packs that may still come.
    for (const std::string& picture : tiles_->pictures(cmsVersion())) preloadIfThere(picture);
}

// --- The screen

void OpenPacksScreen::compose() {
    MenuScreen::compose();
    shelf_ = addPart<PackShelf>(0, 0, cmsVersion());
    shelf_->onSelect([this](const Packs& group) { select(group); });
    extendToBottom(shelf_->list());
    // The order of adding is the order of drawing: a flying parcel lies over the shelf, and the
    // splash over both.
    flight_ = addGroup();
    carrier_ = addPart<PackCarrier>(0, 0, shelf_);
    carrier_->events().listen(PackCarrier::DROPPED, life(),
                              [this](const Packs& group) { select(group); });
    splash_ = addPart<NewCardsSplash>(0, 0);
    splash_->events().listen(NewCardsSplash::CLOSED, life(), [this] { finish(); });
    events().listen(platform::TOUCH, life(), this, &OpenPacksScreen::onTouch);
    backButton_->setEnabled(!lessons_->doingPacksTutorial);
    lessons_->complete("GoToPacksScreen");
}

void OpenPacksScreen::setEnabled(bool enabled) {
    shelf_->setEnabled(enabled);
    backButton_->setEnabled(enabled);
}

void OpenPacksScreen::goBack() {
    lessons_->complete("ClickBackButton");
    MenuScreen::goBack();
}

// --- Opening

void OpenPacksScreen::select(const Packs& group) {
    const UserPack* pack = group->getTopPack();
    if (opening_ || !pack) return;
    if (pack->openPrice == 0) return open(group, false);
    // The answer may come much later. The guard drops it if the screen is gone by then, and the
    // check inside drops it if another pack was begun meanwhile.
    unlocking_->execute(*pack, cmsVersion(), life().guard([this, group](bool useSilverExchange) {
        if (!opening_) open(group, useSilverExchange);
    }));
}

void OpenPacksScreen::open(const Packs& group, bool useSilverExchange) {
    if (!group->getTopPack()) return;  // it was opened elsewhere meanwhile
    // This has to come before the request, which reads its pack from opening_; onAnswer, too, does
    // nothing without an opening.
    begin(group, *group->getTopPack());
    lessons_->complete("OpenPack");
    opener_->open(opening_->pack, group->isTimedFreePack, useSilverExchange, life(),
                  [this](const std::optional<wire::PackOpened>& contents) { onAnswer(contents); });
}

// Starts the part that is the same for a pack just asked for and for one whose contents came late.
// The caller then sees to it that onAnswer is called.
void OpenPacksScreen::begin(const Packs& group, const UserPack& pack) {
    states_->reloadAllowed = false;
    packs_->inProgress = true;
    sound_->playSound(SoundKey::PACK_OPEN);
    // The parcel is made while the pack is still on the shelf, since it may have to be copied from
    // there.
    opening_ = Opening{group, pack, addParcel(group)};
    // The copy in opening_ is passed on, because pack may refer to an element of the very list
    // that takeFromShelf erases from.
    takeFromShelf(group, opening_->pack);
    setEnabled(false);
    // Both items are added before anything can complete one, so reveal can't run on the first
    // alone.
    ready_.reset();
    ready_.callback = [this] { reveal(); };
    ready_.add(PARCEL);
    ready_.add(CARDS);
    fly(FLIGHT, LYING);
}

void OpenPacksScreen::onOpenedLate(const wire::PackOpened& contents) {
    if (!isLoaded()) return;
    late_.push_back(contents);
    showLate();
}

/// Each leaves the shelf once more, by itself.
void OpenPacksScreen::showLate() {
    // An opening under way goes first; endOpening calls here again when it is over.
    if (opening_ || late_.empty()) return;
    // A copy, since pop_front destroys the element.
    const wire::PackOpened contents = late_.front();
    late_.pop_front();
    auto groups = packs_->getAsList();
    if (const auto free = packs_->getTimedFreePack()) groups.push_back(free);
    for (const Packs& group : groups) {
        const auto pack = std::ranges::find_if(group->packs, [&](const UserPack& each) {
            return each.name == contents.packName && each.id == contents.packId;
        });
        if (pack == group->packs.end()) continue;
        windows_->hideWindow(Windows::ALERT_DIALOG);  // it says that there was no answer
        // The server has opened this pack already, so nothing is requested. The contents are there
        // before the parcel lands, and onArrival therefore shows no wheel.
        begin(group, *pack);
        return onAnswer(contents);
    }
    // The queue is one shorter with each call, so this ends at the latest when it is empty.
    showLate();  // that one is gone
}

std::shared_ptr<PackTile> OpenPacksScreen::addParcel(const Packs& group) {
    // A parcel that was carried here goes on from where the finger left it. Taking it also tells
    // the carrier that it need not bring it back.
    if (const auto carried = carrier_->takeParcel()) {
        return flight_->add(carried, carried->x(), carried->y());
    }
    const auto parcel = shelf_->copyParcel(group);
    // The shelf gives the place of its copy on the stage, but flight_ needs it within this screen.
    const auto place = stageToLocal({parcel->x(), parcel->y()});
    return flight_->add(parcel, place.x, place.y);
}

void OpenPacksScreen::takeFromShelf(const Packs& group, const UserPack& pack) {
    // The free pack is kept apart from the list, so there is nothing to erase, and putBack has
    // nothing to return.
    if (group->isTimedFreePack) return;
    std::erase(group->packs, pack);
    packs_->clearEmpty();
    shelf_->fill();
}

void OpenPacksScreen::fly(double seconds, double lying) {
    const auto& parcel = opening_->parcel;
    // hurry calls this in the middle of a flight; without the stop two tweens would pull at the
    // same parcel.
    tweener_->stop(*parcel);
    tweener_->to(
        parcel, seconds,
        {{SCALE_X, SHRUNK}, {SCALE_Y, SHRUNK}, {platform::X, BOOK.x}, {platform::Y, BOOK.y}});
    // Replaces the arrival that was planned before. A tap 0.1 seconds after the start brings it at
    // 0.3 seconds instead of 0.7.
    restart(seconds + lying, &OpenPacksScreen::onArrival);
}

void OpenPacksScreen::hurry() {
    if (!std::exchange(opening_->isArriving, true)) fly(0.2, 0);
}

void OpenPacksScreen::onArrival() {
    // A touch after the landing would otherwise send the parcel off again.
    if (opening_) opening_->isArriving = true;
    if (opening_ && !opening_->contents) waitForServer();
    // Comes last, as it calls reveal at once if the cards are ready.
    ready_.completeItem(PARCEL);
}

/// Whoever leaves now has the cards as soon as the server has opened the pack.
void OpenPacksScreen::waitForServer() {
    setBrightness(*opening_->parcel, DIMMED);
    opening_->wheel = flight_->addPart<Figure>(BOOK.x, BOOK.y, "loader-circle");
    // The only time during an opening when the player may leave, and not even then in the
    // tutorial. The button stays as it is until reveal turns it off.
    backButton_->setEnabled(!lessons_->doingPacksTutorial);
}

void OpenPacksScreen::endWait() {
    // The answer often comes before the landing, when there is no wheel yet; the exchange makes
    // both cases harmless.
    if (const auto wheel = std::exchange(opening_->wheel, nullptr)) wheel->removeFromParent(true);
    setBrightness(*opening_->parcel, 0);
}

void OpenPacksScreen::onAnswer(const std::optional<wire::PackOpened>& contents) {
    if (!opening_) return;
    endWait();
    if (!contents) return putBack();
    lessons_->complete("OpenPackSuccess");
    // Stored before preparing, so that a landing in between shows no wheel and leaving in between
    // still collects the cards.
    opening_->contents = contents;
    splash_->prepare(*contents, cmsVersion(), life().guard([this] { ready_.completeItem(CARDS); }));
}

void OpenPacksScreen::reveal() {
    // The cards become the player's before they are shown; whoever leaves earlier gets them
    // through leaveOpening.
    opener_->collect(*opening_->contents);
    opening_->isRevealed = true;
    backButton_->setEnabled(false);
    // Locks the screen until the splash reports that the first card can be tapped.
    beginLoadingForThis(Lock::SHOW);
    sound_->playSound(SoundKey::PACK_OPEN_2);
    splash_->swipeIn([this] { endLoadingForThis(); });
    // The ink has taken it by then.
    tweener_->after(0.5, opening_->parcel->life(),
                    [parcel = opening_->parcel.get()] { parcel->setVisible(false); });
}

void OpenPacksScreen::onTouch(const platform::TouchEvent& event) {
    const auto* touch = event.on(*this, platform::TouchPhase::BEGAN);
    if (!touch || !opening_) return;
    if (!opening_->isRevealed) return hurry();
    // The touched object may be a detail deep inside a card, so its parents are searched too. A
    // card answers for itself, and anything else counts as a tap beside it.
    for (const platform::DisplayObject* part = touch->target.get(); part; part = part->parent()) {
        if (dynamic_cast<const CardSprite*>(part)) return;
    }
    splash_->onTapAnywhere();
}

void OpenPacksScreen::finish() {
    packs_->saveOpened(opening_->pack);
    sound_->playSound(SoundKey::PACK_FADE_OUT);
    splash_->fadeAway();
    lessons_->complete("ShowBackButton");
    notifications_->execute();
    // Behind it the shelf holds more than before.
    if (opening_->pack.name == LESSONS) tweener_->from(shelf_->list(), 1, {{platform::ALPHA, 0}});
    // Nothing may read opening_ after this: it is emptied, and showLate may already have filled it
    // with the next pack.
    endOpening();
    // The exchange lets the event go out once, after the first pack of the tutorial.
    if (std::exchange(lessons_->doingPacksTutorial, false)) send(NuxEvent::SHOW_BACK_BUTTON);
}

void OpenPacksScreen::putBack() {
    const auto& group = opening_->group;
    // Undoes takeFromShelf. The group itself is restored as well, since it may have been cleared
    // away when its last pack was taken.
    if (!group->isTimedFreePack) {
        group->packs.push_back(opening_->pack);
        packs_->restoreGroup(group);
    }
    endOpening();
}

void OpenPacksScreen::endOpening() {
    // Without these two a pending arrival or preparation could still count towards an opening that
    // has ended.
    ready_.cancel();
    cancel(&OpenPacksScreen::onArrival);
    opening_->parcel->removeFromParent(true);
    opening_.reset();
    packs_->inProgress = false;
    states_->reloadAllowed = true;
    shelf_->fill();
    setEnabled(true);
    // Must be last: it needs opening_ empty, and if it begins another pack, that turns the shelf
    // and the flags off again.
    showLate();
}

// --- Leaving

/// From a pack whose cards weren't seen yet the button leads nowhere, and so do the keys. When all
/// lie there, they lay them aside.
bool OpenPacksScreen::mayGoBack() {
    // An enabled button during an opening means that the server is still awaited or the cards are
    // being prepared, and then leaving is allowed.
    if (!opening_ || backButton_->enabled()) return true;
    if (opening_->isRevealed) splash_->onTapAnywhere();
    return false;
}

void OpenPacksScreen::dispose() {
    if (disposed()) return;
    // Done before the base class takes the screen apart, while the contents are still at hand.
    if (opening_) leaveOpening();
    // The start screen goes on with what comes next.
    if (isLoaded()) lessons_->doingPacksTutorial = false;
    MenuScreen::dispose();
}

void OpenPacksScreen::leaveOpening() {
    packs_->inProgress = false;
    states_->reloadAllowed = true;
    // After reveal they have been collected, and without contents there is nothing to collect yet.
    if (opening_->contents && !opening_->isRevealed) opener_->collect(*opening_->contents);
    // A pack can be opened again, and shows the same. The free one only comes back when it is new.
    if (opening_->group->isTimedFreePack && opening_->contents) packs_->saveOpened(opening_->pack);
    // The pack was taken from the local list and isn't put back here, so the list is loaded anew.
    loader_->refresh();
    opening_.reset();
}

}  // namespace quill
