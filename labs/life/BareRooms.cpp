/*
 * Gives a test client rooms and windows that show nothing, so that its states and windows can be
 * entered without their real views. All of them build on one view that is loaded from the start
 * and has no assets to drop. The states share that view itself, while each window gets an empty
 * type of its own, because it is found by its class name. A window needs two entries: one that
 * declares it and one in the list that registers it with the WindowController.
 */
#include "labs/life/BareRooms.h"

#include "client/controller/StateMap.h"
#include "client/controller/States.h"
#include "client/controller/WindowController.h"
#include "tests/support/Client.h"

namespace quill {
namespace {

// Reports itself as loaded at once, so whoever waits for a view to load can go on immediately.
struct BareRoom : View {
    bool isLoaded() const override { return true; }
    void disposeUnusedAssets() override {}
};

}  // namespace

INJECTABLE(BareRoom)

// Windows are opened by the names of their classes.
#define BARE_WINDOW(Name)      \
    namespace {                \
    struct Name : BareRoom {}; \
    }                          \
    INJECTABLE(Name)

BARE_WINDOW(AlertDialogView)
BARE_WINDOW(AuthOptionsWindow)
BARE_WINDOW(CleanupConfirmPopup)
BARE_WINDOW(CleanupResultsPopup)
BARE_WINDOW(ConfirmDialogView)
BARE_WINDOW(CPPromptView)
BARE_WINDOW(CraftConfirmPopup)
BARE_WINDOW(CraftResultsPopup)
BARE_WINDOW(DeckBuyPopup)
BARE_WINDOW(DisenchantConfirmPopup)
BARE_WINDOW(DisenchantResultsPopup)
BARE_WINDOW(DraftCompleteView)
BARE_WINDOW(DraftEndGameView)
BARE_WINDOW(EarnCastlePopup)
BARE_WINDOW(EarnCurrencyPopupView)
BARE_WINDOW(EarnShardsPopupView)
BARE_WINDOW(EndOfSeasonPopupViewV2)
BARE_WINDOW(EndOfSeasonPopupViewV3)
BARE_WINDOW(EnterUserNameWindow)
BARE_WINDOW(FactionUnlockedPopupView)
BARE_WINDOW(HCPurchaseCompleteView)
BARE_WINDOW(NewCardsQuickView)
BARE_WINDOW(NewDeckScreen)
BARE_WINDOW(NewPackQuickView)
BARE_WINDOW(NewSeasonRankPopup)
BARE_WINDOW(QuestCompletePopupView)
BARE_WINDOW(RankIncreasePopup)
BARE_WINDOW(StoreQuantityPopup)
BARE_WINDOW(SyncingScreenView)

#undef BARE_WINDOW

template <class... Windows>
static void addWindows(WindowController& windows) {
    (windows.add<Windows>(), ...);
}

}  // namespace quill

namespace lab {

using namespace quill;

// Has to be called before the client enters any of these states or opens one of these windows,
// since only then are they known to it.
void addBareRooms(test::Client& client) {
    for (const char* state : {States::SPLASH_SCREEN, States::START_SCREEN, States::MY_CARDS,
                              States::ACCOUNT_EMAIL_SCREEN, States::PASSWORD_SCREEN}) {
        client.get<StateMap>().add<BareRoom>(state);
    }
    // The windows are added one by one in the order of this list.
    addWindows<AlertDialogView, AuthOptionsWindow, CleanupConfirmPopup, CleanupResultsPopup,
               ConfirmDialogView, CPPromptView, CraftConfirmPopup, CraftResultsPopup, DeckBuyPopup,
               DisenchantConfirmPopup, DisenchantResultsPopup, DraftCompleteView, DraftEndGameView,
               EarnCastlePopup, EarnCurrencyPopupView, EarnShardsPopupView, EndOfSeasonPopupViewV2,
               EndOfSeasonPopupViewV3, EnterUserNameWindow, FactionUnlockedPopupView,
               HCPurchaseCompleteView, NewCardsQuickView, NewDeckScreen, NewPackQuickView,
               NewSeasonRankPopup, QuestCompletePopupView, RankIncreasePopup, StoreQuantityPopup,
               SyncingScreenView>(client.get<WindowController>());
}

}  // namespace lab
