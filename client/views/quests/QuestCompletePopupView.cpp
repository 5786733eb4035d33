/*
 * Builds the popup for a finished quest from the server's message: a headline, the prize, and the
 * quest's title and body. init asks for the background and the content texts beforehand, since
 * compose looks up title and body under the content version. compose reads the message once and
 * hands it to addPrize, which may add nothing. A tap then closes the popup.
 */
#include <algorithm>

#include "base/Received.h"
#include "client/core/content/LocalizedCMSText.h"
#include "client/framework/input/TapEvents.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/ui/Amount.h"
#include "client/ui/Group.h"
#include "client/views/popups/SpecialPopupView.h"
#include "wire/messages/Quests.h"

namespace quill {

/// A quest is done, and this is what it has brought. It is opened with the server's message, as
/// "reward".
class QuestCompletePopupView : public SpecialPopupView {
protected:
    void init() override;
    void compose() override;

private:
    void addPrize(const wire::QuestComplete& quest);

    Inject<LocalizedCMSText> texts_;
};

INJECTABLE(QuestCompletePopupView)

namespace {

constexpr double PAGE = 440;  // its width, without the edges

}  // namespace

void QuestCompletePopupView::init() {
    preloadBackground("background/qm_quest_complete_popup.png");
    requireCms();
}

void QuestCompletePopupView::compose() {
    SpecialPopupView::compose();
    const auto quest = wire::read<wire::QuestComplete>(externalData()->get<Received>("reward"));
    // The flag comes as text: "1" makes a daily quest, and anything else takes the headline and
    // the sound of an achievement.
    const bool isDaily = quest.daily == "1";
    addLabel(localeText(isDaily ? "questComplete.title" : "questComplete.achievement"), 0, -17,
             {.size = 36});
    addPrize(quest);
    addLabel(texts_->getAndParse("quest.title." + quest.name, cmsVersion()), 0, 111,
             {.size = 30, .widest = PAGE});
    addLabel(texts_->getAndParse("quest.body." + quest.name, cmsVersion(),
                                 {std::to_string(quest.quantity)}),
             0, 163, {.size = 22, .color = Letters::BROWN, .width = PAGE});
    isDaily ? sound_->playSound(SoundKey::PRESENT) : sound_->playSting(SoundKey::RANK_UP);
    popIn();
    closeQuietlyOnShroud();
    events().listen(TAP, life(), this, &QuestCompletePopupView::close);
}

void QuestCompletePopupView::addPrize(const wire::QuestComplete& quest) {
    constexpr double Y = 56;
    // Points go before packs: with rewardPacks set and a cpAmount of 50 the popup shows 50 points.
    // Packs count only when cpAmount is 0, and a pack reward whose amount is 0 still shows one.
    const bool isPack = quest.rewardPacks && quest.cpAmount == 0;
    const std::int32_t amount = isPack ? std::max(1, quest.amount) : quest.cpAmount;
    if (amount == 0) return;
    addPart<Amount>(0, Y,
                    {.coin = isPack ? "questPackLarge" : "cardPointIconPopup",
                     .size = 44,
                     .coinFirst = true,
                     .coinHeight = 56,
                     .gap = 12})
        ->setNumber(amount);
}

}  // namespace quill
