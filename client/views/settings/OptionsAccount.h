#pragma once

#include "client/ui/Panel.h"
#include "client/ui/Presets.h"

namespace quill {

class BitmapTextButton;
class DialogPopupController;
class ManageAccount;
class OptionsWindow;
class PlatformConstants;
class StateController;
class TutorialProgress;
class User;
class UserLevelModel;
struct UserLoginPendingState;
class WindowController;

/// Who plays, and the ways into the account and out of it. In a match they have to wait.
class OptionsAccount : public Panel {
public:
    explicit OptionsAccount(OptionsWindow& window) : window_(window) {}
    void postConstruct();

private:
    void refresh();
    /// A button with its one action, which a match forbids.
    void offer(BitmapTextButton& button, const char* textKey, void (OptionsAccount::*action)(),
               const char* sound = ClickSounds::NAVIGATE);
    bool mayLogOut() const;
    void logOut();
    void logIn();
    void makeAccount();
    void manageAccount();
    void enterCode();

    Inject<DialogPopupController> dialogs_;
    Inject<ManageAccount> account_;
    Inject<PlatformConstants> platform_;
    Inject<StateController> states_;
    Inject<TutorialProgress> lessons_;
    Inject<User> user_;
    Inject<UserLevelModel> level_;
    Inject<UserLoginPendingState> pending_;
    Inject<WindowController> windows_;
    OptionsWindow& window_;  // of which this is a part
    std::shared_ptr<platform::Text> name_;
    std::shared_ptr<BitmapTextButton> first_;
    std::shared_ptr<BitmapTextButton> second_;
    std::shared_ptr<BitmapTextButton> third_;  // on a desk
};

}  // namespace quill
