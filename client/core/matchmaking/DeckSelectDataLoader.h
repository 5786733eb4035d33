#pragma once

#include <functional>
#include <string>

#include "base/Inject.h"

namespace quill {

class CMSSwitcher;
class DeckEditorSaveRequests;

/// Brings what is needed to choose a deck.
class DeckSelectDataLoader {
public:
    using Callback = std::function<void(const std::string& version)>;

    /// Calls back with the content version to use. For a match it has to be the server's latest,
    /// and the server must have all decks as they are here; when it can't be had, the player is
    /// told and the callback never comes.
    void request(bool requireServerData, Callback callback);

private:
    Inject<CMSSwitcher> content_;
    Inject<DeckEditorSaveRequests> saves_;
};

}  // namespace quill
