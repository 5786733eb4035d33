#pragma once

#include <vector>

#include "client/views/popups/SpecialPopupView.h"

namespace quill {

class DraftGames;
class PlatformConstants;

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

}  // namespace quill
