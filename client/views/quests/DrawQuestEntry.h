#pragma once

#include <functional>
#include <memory>
#include <string>

#include "client/core/quests/UserQuest.h"
#include "client/ui/Group.h"

namespace quill {

class Button;
class LocalizationRepository;
class LocalizedCMSText;
class PurchaseInstantQuest;
class ServerConfigData;
class UserQuestsModel;

/// A row of the quest log, as wide as the page. What it says lies about its middle line.
class QuestEntry : public Group {
public:
    std::string version;  // of the content
    // Null where a quest is for sale.
    std::shared_ptr<platform::Text> title;
    std::shared_ptr<platform::Text> body;
    std::shared_ptr<platform::Text> quantityText;
    std::shared_ptr<Group> newFlag;
    std::shared_ptr<platform::Text> newFlagText;
    std::shared_ptr<Group> prize;
    std::shared_ptr<Button> deleteButton;
};

/// Draws the rows of the quest log.
class DrawQuestEntry {
public:
    using Delete = std::function<void(const std::string& quest)>;

    static constexpr double WIDTH = 1000;
    static constexpr double HEIGHT = 130;

    std::shared_ptr<QuestEntry> create(const UserQuest& quest, const std::string& version,
                                       const Delete& onDelete);
    /// Shows what is new of the quest.
    void update(QuestEntry& row, const UserQuest& quest);

private:
    void fillForSale(QuestEntry& row);
    void fill(QuestEntry& row, const UserQuest& quest, const Delete& onDelete);
    static void showPrize(Group& place, const UserQuest& quest);

    Inject<Injector> injector_;
    Inject<LocalizationRepository> texts_;
    Inject<LocalizedCMSText> contentTexts_;
    Inject<PurchaseInstantQuest> purchase_;
    Inject<ServerConfigData> serverConfig_;
    Inject<UserQuestsModel> quests_;
};

}  // namespace quill
