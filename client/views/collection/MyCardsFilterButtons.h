#pragma once

#include <functional>
#include <string>
#include <vector>

#include "client/ui/Panel.h"

namespace quill {

class DeckEditorModel;
class DrawNotificationIcon;
class FullCollectionScreenModel;
class MyCardsViewStateModel;
class NewCardsModel;
class Popover;
class ServerConfigData;
class StartScreenNotification;
class UserCardsModel;

/// The strip above the collection: by faction, set, kind, cost and words the player says which
/// cards to see. What is chosen lies in the FullCollectionScreenModel; only the words are kept
/// here. "ui-collection" must be loaded.
class MyCardsFilterButtons : public Panel {
public:
    /// Another choice, and another letter.
    static constexpr platform::Event<> CHANGED{"MyCardsFilterButtons.CHANGED"};
    static constexpr platform::Event<> TYPED{"MyCardsFilterButtons.TYPED"};

    void postConstruct();

    std::string searchText() const;
    /// The letters of the search hide beneath what covers the strip.
    void showSearch(bool visible);
    /// False when the values of no filter lie open.
    bool closeChoices();
    /// A deck that is edited leaves some factions and sets out.
    void updateFactionFilters();
    void updateSetFilters();

private:
    struct Choice {
        std::string value;
        std::shared_ptr<Switch> button;
    };
    /// A button that opens the values among which one can be chosen.
    struct Filter {
        std::shared_ptr<Switch> button;
        std::shared_ptr<Popover> values;
        std::vector<Choice> choices;
        std::function<std::string()> get;
        std::function<void(const std::string&)> set;
        std::function<void()> show;
    };
    struct Ribbon {
        std::string faction;
        std::shared_ptr<Switch> button;
        std::shared_ptr<StartScreenNotification> news;
    };

    void addFactions();
    void addSets();
    void addTypes();
    void addCosts();
    void addSearch();
    void addFilter(Filter& filter, const SwitchPictures& pictures, platform::Point place);
    void addChoice(Filter& filter, const std::string& value, const SwitchPictures& pictures,
                   std::string label, platform::Point place);

    void tapFaction(const std::string& faction);
    void tapFilter(Filter& filter);
    void tapChoice(Filter& filter, const std::string& value);
    void mark(const Filter& filter) const;
    void showTypes();
    void showCosts();
    void onTyped();
    bool isAllowed(const std::string& faction) const;
    bool isLegacyHidden() const;
    std::vector<std::string> setKeys() const;

    Inject<DeckEditorModel> editor_;
    Inject<DrawNotificationIcon> badges_;
    Inject<FullCollectionScreenModel> chosen_;
    Inject<MyCardsViewStateModel> view_;
    Inject<NewCardsModel> newCards_;
    Inject<ServerConfigData> server_;
    Inject<UserCardsModel> cards_;

    std::vector<Ribbon> ribbons_;
    Filter sets_;
    Filter types_;
    Filter costs_;
    std::shared_ptr<TextField> search_;
    std::shared_ptr<platform::Text> hint_;
};

}  // namespace quill
