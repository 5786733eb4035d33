#pragma once

#include "client/controller/BusDispatcher.h"

namespace quill {

class Config;
class DialogPopupController;

/// The achievements of the platform that the game runs on. This one has none: it answers each
/// question at once, and nothing shows.
class PlatformAchievements : public BusListener {
public:
    void postConstruct();

private:
    void answer();
};

/// Tells the player that a phone wants a login before it keeps achievements. The platforms of this
/// build never do.
class ShowAchievementLoginNeeded : public BusDispatcher {
public:
    void postConstruct();

private:
    void execute();

    Inject<Config> config_;
    Inject<DialogPopupController> dialogs_;
};

}  // namespace quill
