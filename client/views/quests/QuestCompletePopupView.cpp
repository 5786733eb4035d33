#include "client/views/quests/QuestCompletePopupView.h"

#include <algorithm>

#include "base/Received.h"
#include "base/Util.h"
#include "client/core/content/LocalizedCMSText.h"
#include "client/framework/input/TapEvents.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/ui/Group.h"

namespace quill {

INJECTABLE(QuestCompletePopupView)

namespace {

constexpr double PAGE = 480;  // its width

}  // namespace

void QuestCompletePopupView::init() {
    preloadBackground("background/qm_quest_complete_popup.png");
    requireCms();
}

void QuestCompletePopupView::compose() {
    SpecialPopupView::compose();
    const auto quest = externalData()->get<Received>("reward");
    const std::string name = quest.text("name");
    const bool isDaily = quest.text("daily") == "1";
    const auto page = addGroup();
    page->add(background_);
    centre(page->addText(localeText(isDaily ? "questComplete.title" : "questComplete.achievement"),
                         0, -17, {.size = 36}));
    addPrize(*page, quest);
    const auto title = page->addText(texts_->getAndParse("quest.title." + name, cmsVersion()), 0,
                                     111, {.size = 30});
    sizeTextToFit(*title, PAGE);
    centre(title);
    centre(page->addText(
        texts_->getAndParse("quest.body." + name, cmsVersion(), {quest.text("quantity")}), 0, 163,
        {.size = 22, .color = Letters::BROWN, .width = PAGE}));
    isDaily ? sound_->playSound("get_cards_3") : sound_->playSting("music_new_cards");
    rewardPopIn(page);
    closeQuietlyOnShroud();
    events().listen(TAP, life(), this, &QuestCompletePopupView::close);
}

void QuestCompletePopupView::addPrize(Group& page, const Received& quest) {
    constexpr double Y = 56;
    constexpr double GAP = 12;
    constexpr double HEIGHT = 56;
    const std::int32_t points = quest.whole("cpAmount");
    const bool isPack = quest.flag("rewardPacks") && points == 0;
    const std::int32_t amount = isPack ? std::max(1, quest.whole("amount")) : points;
    if (amount == 0) return;
    const auto icon = page.addImage(isPack ? "questPackLarge" : "cardPointIconPopup");
    icon->setScale(HEIGHT / icon->contentBounds().height);
    const auto number = page.addText(NumberUtil::commas(amount), 0, 0, {.size = 44});
    const double left = -(icon->width() + GAP + number->width()) / 2;
    icon->moveTo(left, Y - icon->height() / 2);
    number->moveTo(left + icon->width() + GAP, Y - number->height() / 2);
}

}  // namespace quill
