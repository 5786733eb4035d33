#pragma once

#include "client/ui/list/List.h"
#include "client/views/ViewComponent.h"
#include "client/views/cards/HeldCard.h"

namespace quill {

class CardPool;
class CardModel;

/// Every card of the content, and cards in every look, for those who draw and judge them.
class CardGallery : public ViewComponent {
protected:
    void init() override;
    void compose() override;

private:
    void addLooks();
    void addCards();
    void showLarge(const std::string& name);
    std::shared_ptr<CardSprite> makeCard(const std::string& name, double scale);

    Inject<CardPool> pool_;
    Inject<CardModel> collection_;
    List<int> cards_;
    std::vector<HeldCard> looks_;
    HeldCard large_;
};

}  // namespace quill
