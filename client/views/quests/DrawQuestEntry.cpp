/*
 * Builds and refreshes the rows of the quest log. create() makes either an offer to buy a quest or
 * a full entry; the full one is first laid out with empty texts, then filled by update(), which
 * can be called again whenever the quest changes. The row keeps pointers to its changing parts and
 * the version for its texts, so the drawer itself holds nothing about single rows.
 */
#include "client/views/quests/DrawQuestEntry.h"

#include "base/Util.h"
#include "client/core/content/LocalizedCMSText.h"
#include "client/core/quests/PurchaseInstantQuest.h"
#include "client/core/quests/UserQuestsModel.h"
#include "client/core/servers/ServerConfigData.h"
#include "client/framework/assets/FontStrategy.h"
#include "client/framework/localization/LocalizationRepository.h"
#include "client/ui/Amount.h"
#include "client/ui/button/BitmapTextButton.h"

namespace quill {

INJECTABLE(QuestEntry)
INJECTABLE(DrawQuestEntry)

namespace {

constexpr double MIDDLE = DrawQuestEntry::HEIGHT / 2;

// Seen from the left end of the row.
constexpr double FLAG_X = 3;
constexpr double FLAG_TEXT_X = 62;
constexpr double COUNT_X = 193;
constexpr double COUNT_WIDTH = 81;
constexpr double COUNT_SIZE = 34;
constexpr double TITLE_X = 255;
constexpr double TITLE_WIDTH = 460;
constexpr double TITLE_SIZE = 28;
constexpr double BODY_GAP = 32;
constexpr double BODY_WIDTH = 460;
constexpr double PRIZE_X = 759;
constexpr double DELETE_X = 921;
constexpr double DELETE_Y = MIDDLE - 27.5;

}  // namespace

std::shared_ptr<QuestEntry> DrawQuestEntry::create(const UserQuest& quest,
                                                   const std::string& version,
                                                   const Delete& onDelete) {
    const auto row = injector_->instantiate<QuestEntry>();
    // The version must be set before fill(), whose call of update() looks up the texts with it.
    row->version = version;
    row->setPivotX(WIDTH / 2);  // wherever its parts lie
    quest.isPurchase ? fillForSale(*row) : fill(*row, quest, onDelete);
    return row;
}

void DrawQuestEntry::fillForSale(QuestEntry& row) {
    constexpr platform::Point PLACE{332, MIDDLE - 37.5};
    constexpr double LABEL = 200;  // width
    constexpr platform::Point PRICE{275, 42};
    // The click uses this drawer, so the drawer must outlive the button.
    const auto button = row.addButton("questBuyButton", texts_->getText("quest.buyButton"), PLACE.x,
                                      PLACE.y, {.size = 22, .sound = ClickSounds::NAVIGATE},
                                      [this] { purchase_->execute(); });
    button->label().setWidest(LABEL);
    // This comes to -(336 - 200) / 2 + 18 = -50, so the label moves 50 to the left.
    button->label().setX(button->label().x() - (336 - LABEL) / 2 + 18);
    const auto price =
        row.addPart<Amount>(PLACE.x + PRICE.x, PLACE.y + PRICE.y,
                            {.coin = "questBuyButtonIcon", .size = 20, .coinFirst = true});
    // The price is read once, when the row is made; update() leaves it alone.
    price->setNumber(serverConfig_->newQuestSilverPrice);
}

void DrawQuestEntry::fill(QuestEntry& row, const UserQuest& quest, const Delete& onDelete) {
    const auto words = row.addGroup();
    // The texts and pictures take no touches. The delete button hangs on the row itself, outside
    // this group, and so still gets them.
    words->setTouchable(false);
    row.newFlag = words->addGroup(FLAG_X, MIDDLE);
    setDockPivot(*row.newFlag->addImage("questLogNewFlag"), Dock::CENTER_LEFT);
    row.newFlagText =
        row.newFlag->addLabel({}, FLAG_TEXT_X - FLAG_X, 0,
                              {.size = 24, .color = Letters::YELLOW, .font = FontStrategy::MAIN});
    row.quantityText = words->addLabel({}, COUNT_X, MIDDLE,
                                       {.size = COUNT_SIZE,
                                        .color = Letters::YELLOW,
                                        .widest = COUNT_WIDTH,
                                        .font = FontStrategy::MAIN});
    row.title = words->addText(
        {}, TITLE_X, 0,
        {.size = TITLE_SIZE, .align = platform::TextAlign::LEFT, .widest = TITLE_WIDTH});
    row.body = words->addText({}, TITLE_X, 0,
                              {.size = 22,
                               .color = Letters::BROWN,
                               .align = platform::TextAlign::LEFT,
                               .width = BODY_WIDTH});
    row.prize = words->addGroup(PRIZE_X, MIDDLE);
    // The callback and the name are copied, because the references passed in may be gone by the
    // time of the click. The name stays that of the first quest, so update() should only be given
    // the same quest again.
    row.deleteButton = row.addImageButton(
        "questDeleteButton", DELETE_X, DELETE_Y, [onDelete, name = quest.name] { onDelete(name); },
        ClickSounds::NONE);
    update(row, quest);
}

void DrawQuestEntry::update(QuestEntry& row, const UserQuest& quest) {
    // A row that offers a quest for sale has none of these parts, so there is nothing to refresh.
    if (!row.title) return;
    row.title->setText(contentTexts_->getAndParse("quest.title." + quest.name, row.version));
    row.body->setText(contentTexts_->getAndParse("quest.body." + quest.name, row.version,
                                                 {std::to_string(quest.quantity)}));
    // The body is measured after its text is set, as its height depends on how the words wrap. A
    // body 48 high makes a block of 80: the title starts 40 above the middle and the body 8 above
    // it.
    const double height = BODY_GAP + row.body->measure().height;
    row.title->setY(MIDDLE - height / 2);
    row.body->setY(row.title->y() + BODY_GAP);

    row.quantityText->setText(std::to_string(quest.quantityComplete) + "/" +
                              std::to_string(quest.quantity));

    showPrize(*row.prize, quest);
    row.deleteButton->setVisible(!quest.forbidReplace);
    // It stays in touch, to say why.
    quests_->canDelete() ? row.deleteButton->showAsEnabled() : row.deleteButton->showAsDisabled();
    // Elite quests keep the flag even when they are no longer new, and their word wins if both
    // hold.
    row.newFlag->setVisible(quest.isElite || quest.displayAsNew);
    row.newFlagText->setText(texts_->getText(quest.isElite ? "questLog.elite" : "questLog.new"));
}

void DrawQuestEntry::showPrize(Group& place, const UserQuest& quest) {
    constexpr double COIN = 50;
    constexpr double NUMBER_X = 34;
    // update() comes here again for the same row, so the old prize has to go first or the new one
    // would lie on top of it.
    place.removeChildren(true);
    // One prize is shown: card points come before packs, and tickets count only if both are 0.
    // With 50 points and 1 pack the row shows 50 beside the coin. Tickets get a number without a
    // picture.
    std::int32_t amount = quest.ticketReward;
    if (quest.cpReward != 0) {
        const auto coin = place.addImage("cardPointIconPopup");
        coin->setWidth(COIN);
        coin->setHeight(COIN);
        Group::centre(coin);
        amount = quest.cpReward;
    } else if (quest.packReward != 0) {
        Group::centre(place.addImage("questLogPackIcon"));
        amount = quest.packReward;
    }
    setDockPivot(*place.addText(NumberUtil::commas(amount), NUMBER_X, 0,
                                {.size = 30, .align = platform::TextAlign::LEFT}),
                 Dock::CENTER_LEFT);
}

}  // namespace quill
