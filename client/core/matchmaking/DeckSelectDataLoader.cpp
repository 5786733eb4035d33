#include "client/core/matchmaking/DeckSelectDataLoader.h"

#include "client/core/content/CMSSwitcher.h"
#include "client/core/decks/DeckEditorSaveRequests.h"

namespace quill {

INJECTABLE(DeckSelectDataLoader)

void DeckSelectDataLoader::request(bool requireServerData, Callback callback) {
    if (!requireServerData) return content_->loadLatestCmsAvailable(std::move(callback));
    saves_->completeBeforeScreenLoad(
        [this, callback = std::move(callback)] { content_->loadLatestOrFail(callback); });
}

}  // namespace quill
