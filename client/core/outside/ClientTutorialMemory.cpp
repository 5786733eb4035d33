/*
 * Remembers tutorial steps in the device's storage and sends chosen ones to analytics. The two
 * paths are apart: add() reports nothing, and report() neither stores the step nor asks has(), so
 * a step reported twice is tracked twice. A list of names and two prefixes decide what is sent,
 * unless the caller insists.
 */
#include "client/core/outside/ClientTutorialMemory.h"

#include <algorithm>

#include "client/core/analytics/AnalyticsController.h"
#include "client/framework/storage/ILocalStorage.h"
#include "platform/data/Json.h"
#include "rules/play/tutorial/NuxModel.h"

namespace quill {

INJECTABLE(ClientTutorialMemory)

namespace {

/// Grows when the lessons change, so that their numbers aren't mixed.
constexpr std::int32_t NUX_VERSION = 112;

// The order has no meaning, as the list is searched from end to end. A step that is renamed where
// it is reported must be renamed here too, or it silently drops out of the reports.
constexpr std::string_view REPORTED[] = {"ShowWelcome",
                                         "Track_ShowQuestsPopup",
                                         "Track_ShowBattlePopup",
                                         "Track_ShowNamePrompt",
                                         "Track_NameComplete",
                                         "Track_SelectedUnit",
                                         "Track_MovedUnit",
                                         "Track_SubmittedTurn",
                                         "Track_PlayedUnit",
                                         "FirstMatch",
                                         "TutorialLost",
                                         "IntroPirateMatch",
                                         "MulliganExplain",
                                         "PirateMatchGoldTurn3",
                                         "PirateMatchGoldTurn4",
                                         "PirateMatchExpensiveUnit",
                                         "CrusadersHeal",
                                         "DeckEditInstructions",
                                         "WarlockZoneEnemy",
                                         "WarlockZonePartTwo",
                                         "WarlockTooltip2",
                                         "DeckEditComplete",
                                         "PiratePlayedUnit",
                                         "WarlockBegin",
                                         "CrusadersStart",
                                         "StartNux",
                                         "ShowGreetings",
                                         "StartNuxPrompt",
                                         "PirateVictoryPopupsComplete",
                                         "AccountScreenShown",
                                         "MyCardsNux",
                                         "AccountNewPlayer",
                                         "AccountLoginExisting",
                                         "SecondTurnIntro",
                                         "FirstMatchDestroyBase",
                                         "OpenPacksButton",
                                         "GoToPacksScreen",
                                         "OpenPackSuccess",
                                         "OpenPack",
                                         "ShowQuests",
                                         "GoToBattleScreen",
                                         "ShowBackButton",
                                         "ClickBackButton",
                                         "QuestsLoaded",
                                         "LoadNewPack",
                                         "DisplayNewPack",
                                         "LoadStartScreen",
                                         "DrawStartScreen",
                                         "LoadPackImages",
                                         "LoadPackCMS",
                                         "SubmitButton2",
                                         "SubmitButton3",
                                         "ShowBattleButton",
                                         "PromptMyCards",
                                         "TrackingBlockIntro",
                                         "TrackingBlockSuccess",
                                         "SubmitButton",
                                         "TrackingSlowUnit",
                                         "TrackingSlowUnitSuccess"};

// True for a listed name, matched in full and in case, or for one that begins with either prefix.
// "ShowQuests" passes by the list and "ProcessVictory_3" by its prefix; "ShowQuests2" fails all
// three tests.
bool isReported(std::string_view step) {
    return std::ranges::count(REPORTED, step) > 0 || step.starts_with("TutorialLost") ||
           step.starts_with("ProcessVictory_");
}

}  // namespace

// Only the presence of the entry matters to has(); adding a step again writes the same true once
// more.
void ClientTutorialMemory::add(const std::string& step) {
    storage_->setData(NuxModel::REPO, step, true);
}

// Looks for any value but null under the key that add() writes, so both must use the same
// repository and the unchanged step name, without the "NUX_" of the reports.
bool ClientTutorialMemory::has(const std::string& step) {
    return !storage_->getData(NuxModel::REPO, step).is_null();
}

void ClientTutorialMemory::report(std::string_view step, bool always, const json::object& details) {
    // Steps that aren't listed end here without a trace, unless `always` is set; then the name
    // isn't looked at.
    if (!always && !isReported(step)) return;
    // The caller's details stay as they are; the copy gets the version, which wins over an entry
    // of the same name. Details of {"turn": 3} are sent as {"turn": 3, "nuxVersion": 112}.
    json::object properties = details;
    properties["nuxVersion"] = NUX_VERSION;
    // The prefix is added only here, so the list and the callers use bare names: "OpenPack"
    // becomes "NUX_OpenPack".
    analytics_->track("NUX_" + std::string(step), properties);
}

}  // namespace quill
