#pragma once

#include "client/views/popups/SpecialPopupView.h"

namespace quill {

class PackInfo;
class PackInfoModel;

/// The chances of every card in a pack. It can only be opened while the server has told them.
class PackInfoView : public SpecialPopupView {
protected:
    void init() override;
    void compose() override;

private:
    void addHead(const PackInfo& info);
    void addOdds(const PackInfo& info);
    void addNotes();

    Inject<PackInfoModel> model_;
};

}  // namespace quill
