/*
 * Enters a tournament and tells what that costs. load lets one entry through at a time, guarded by
 * isUnderWay_, and enter passes the answer to begin or onRefused. begin fills both draft models
 * and then announces the start. An acceptance that comes after enter has given up arrives at
 * onAnswer and goes the same way. DraftPrice takes the cost from the tournament's mode, or else
 * from defaults.
 */
#include "client/core/draft/StartDraft.h"

#include "client/controller/DialogPopupController.h"
#include "client/core/analytics/AnalyticsController.h"
#include "client/core/content/CMSSwitcher.h"
#include "client/core/content/MetaGameConfig.h"
#include "client/core/currencies/ShowNotEnoughCP.h"
#include "client/core/draft/DraftGroupsModel.h"
#include "client/core/draft/TournamentModesModel.h"
#include "client/core/draft/UserDraftModel.h"
#include "client/core/matchmaking/NewGameSettingsModel.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"

namespace quill {

INJECTABLE(DraftPrice)

void DraftPrice::postConstruct() {
    prices_->add("draft", [this](const std::string&, const std::string& version) {
        return Ware{double(cardPoints(version))};
    });
}

const TournamentMode* DraftPrice::mode(const std::string& version) const {
    return modes_->current(version);
}

std::int32_t DraftPrice::freeEntries() const { return groups_->freeEntryCount(); }

bool DraftPrice::isFreeEntry(const std::string& version) const {
    const TournamentMode* kind = mode(version);
    // Without a mode nothing forbids a free entry, so a count of 1 is enough.
    return !(kind && kind->noFreeEntry) && freeEntries() > 0;
}

std::int32_t DraftPrice::cardPoints(const std::string& version) const {
    const TournamentMode* kind = mode(version);
    return kind ? kind->cpPrice : config_->sealedPriceCP;
}

std::int32_t DraftPrice::silver(const std::string& version) const {
    const TournamentMode* kind = mode(version);
    // 0 is also the answer for a tournament without a mode, which has no silver price.
    return kind ? kind->bpPrice : 0;
}

INJECTABLE(StartDraft)

namespace {

/// Why the server lets nobody in, and the texts that say so.
constexpr DialogPopupController::Refusal REFUSALS[] = {
    {"eventOver", "tournament.eventOver"},
    {"notEnough", "craft.notEnough"},
    {"outOfDate", "tournament.outOfDate"},
};

}  // namespace

void StartDraft::postConstruct() {
    meta_->addListener(wire::StartDraft::ANSWER_ROUTE, life_, this, &StartDraft::onAnswer);
}

/// One that comes after the question was given up: the player has paid all the same.
void StartDraft::onAnswer(const platform::Message& message) {
    const auto status = wire::read<wire::DraftStatus>(*message);
    // While enter waits it handles the answer itself, and a draft under way is already loaded.
    // Without these two tests begin could run twice for one entry.
    if (!isUnderWay_ && !draft_->isUnderWay() && status.error.empty()) begin(status);
}

void StartDraft::load(const std::string& currency, bool useSilverExchange,
                      const std::string& version, std::int32_t silver) {
    // A second call while one is out returns before anything is tracked or sent.
    if (std::exchange(isUnderWay_, true)) return;
    analytics_->trackDraftBegin({{"currency", currency}, {"gameType", DraftGroup::LIVE}});
    if (silver > 0) analytics_->trackBPSpend("draft", {}, {}, {}, silver, true);
    beginLoadingForThis();
    run(enter(currency, useSilverExchange, version), [this] {
        isUnderWay_ = false;
        endLoadingForThis();
    });
}

Chain<> StartDraft::enter(std::string currency, bool useSilverExchange, std::string version) {
    wire::StartDraft wish{currency, settings_->getMode(), version};
    if (useSilverExchange) wish.useSilverExchange = true;
    const auto status = co_await meta_->ask(std::move(wish));
    if (!status) co_return;
    status->error.empty() ? begin(*status) : onRefused(status->error);
}

void StartDraft::onRefused(std::string_view error) {
    // Drops the cached version, so that the next try doesn't repeat the outdated one.
    if (error == "outOfDate") content_->clearLatestVersionCache();
    dialogs_->refusal(REFUSALS, error);
}

void StartDraft::begin(const wire::DraftStatus& status) {
    // The version comes from the status, since onAnswer has no request to take it from. The models
    // are filled before the events go out, so that listeners find the new run.
    draft_->load(status, status.version);
    groups_->load(status, status.version);
    send(DRAFT_STARTED);
    send(DraftEvent::START_PICKS);
}

}  // namespace quill
