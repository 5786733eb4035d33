/*
 * Works out the entry cost of the current tournament from its mode, or from defaults when there is
 * none, and registers the card point price under "draft" so that it is computed afresh for the
 * version of each request.
 */
#include "client/core/draft/DraftPrice.h"

#include "client/core/content/MetaGameConfig.h"
#include "client/core/currencies/ShowNotEnoughCP.h"
#include "client/core/draft/DraftGroupsModel.h"
#include "client/core/draft/TournamentModesModel.h"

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
    // A mode with noFreeEntry rules it out even if 2 free entries are left; without a mode the
    // count alone decides.
    return !(kind && kind->noFreeEntry) && freeEntries() > 0;
}

std::int32_t DraftPrice::cardPoints(const std::string& version) const {
    const TournamentMode* kind = mode(version);
    return kind ? kind->cpPrice : config_->sealedPriceCP;
}

std::int32_t DraftPrice::silver(const std::string& version) const {
    const TournamentMode* kind = mode(version);
    return kind ? kind->bpPrice : 0;
}

}  // namespace quill
