#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "client/ui/button/BitmapTextButton.h"
#include "client/views/ViewComponent.h"
#include "platform/tween/NextFrame.h"

namespace quill {

class AppVersionModel;
class Config;
class EnterStartScreen;
class FriendsOnlineStatusModel;
class MatchListModel;
class MetaGameConfig;
class NewsManager;
class NuxModel;
class StartGameDataLoader;
class StartScreenDoors;
class TournamentEventsModel;
class TutorialProgress;
class UnlocksStrategy;
class UserQuestsModel;
class WindowController;
struct WindowChange;

/// The hub from which every other screen is reached. What isn't open yet is pale and says why.
class StartScreenView : public ViewComponent {
public:
    using Door = std::shared_ptr<BitmapTextButton>;
    // What lessons point at; null until it is drawn.
    Door playButton;
    Door replaysButton;
    Door cardsButton;
    Door questsButton;
    Door singlePlayerButton;
    Door openPacksButton;

    // What a lesson said beside its button was read.
    void endMyCardsTutorial() { endPrompt(); }
    void onQuestsShown() { endPrompt(); }
    void onPracticeShown() { endPrompt(); }

protected:
    void init() override;
    void compose() override;
    void loaded() override { after(platform::NEXT_FRAME, &StartScreenView::begin); }

private:
    /// A button as one sees it, and what has to be true before it does anything.
    struct Look {
        const char* picture;
        const char* label;
        double x;
        double y;
        double size;                 // of the letters
        const char* gate = nullptr;  // its name for the lessons
        bool (UnlocksStrategy::*isUnlocked)() const = nullptr;
        const char* whyLocked = nullptr;  // the key of a text
        const char* sign = nullptr;       // hangs on a round one
        const char* sound = ClickSounds::NAVIGATE;
    };

    std::string ground() const;
    void addPlaques();
    void addSigns();
    void addCorners();
    void askToExit();
    Door addDoor(Group& wall, const Look& look, std::function<void()> open);
    /// The same for a window.
    Door addWindowDoor(Group& wall, const Look& look, const char* window);
    void open(const Look& look, const std::function<void()>& open);
    void explainTournament();

    void begin();
    /// Darkens all but the button, of which a lesson speaks then.
    void showPrompt(const Door& door, const Event<>& event);
    void endPrompt();
    void onWindowHidden(const WindowChange& window);

    Inject<AppVersionModel> version_;
    Inject<Config> build_;
    Inject<EnterStartScreen> entry_;
    Inject<FriendsOnlineStatusModel> friends_;
    Inject<MatchListModel> matches_;
    Inject<MetaGameConfig> config_;
    Inject<NewsManager> newsManager_;
    Inject<NuxModel> nux_;
    Inject<StartGameDataLoader> session_;
    Inject<StartScreenDoors> doors_;
    Inject<TournamentEventsModel> events_;
    Inject<TutorialProgress> lessons_;
    Inject<UnlocksStrategy> unlocks_;
    Inject<UserQuestsModel> quests_;
    Inject<WindowController> windows_;

    std::shared_ptr<Group> painting_;  // what belongs to places of the ground
    // While a lesson speaks of a button.
    std::shared_ptr<platform::DisplayObject> shroud_;
    std::shared_ptr<Group> lit_;
    Door litDoor_;
};

}  // namespace quill
