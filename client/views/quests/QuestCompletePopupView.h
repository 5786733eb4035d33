#pragma once

#include "client/views/popups/SpecialPopupView.h"

namespace quill {

class LocalizedCMSText;
class Received;

/// A quest is done, and this is what it has brought. It is opened with the server's message, as
/// "reward".
class QuestCompletePopupView : public SpecialPopupView {
protected:
    void init() override;
    void compose() override;

private:
    void addPrize(const Received& quest);

    Inject<LocalizedCMSText> texts_;
};

}  // namespace quill
