#pragma once

#include <string>

#include "base/BusListener.h"

namespace quill {

class ILocalStorage;
struct StateChange;

struct RatingPromptOptions {
    std::string title;
    std::string message;
    std::string rateLabel;
    std::string notNowLabel;
    std::string neverLabel;
    // What must have happened before the player may be asked.
    int launches = 0;
    int events = 0;
    int daysOfUse = 0;
    int daysUntilReminder = 0;
};

/// The system's way to ask for a rating in its store.
class IRatingPrompt {
public:
    virtual ~IRatingPrompt() = default;

    /// False when the system has none; then nothing else is asked of it. It never shows by itself.
    virtual bool create(const RatingPromptOptions& options) = 0;
    virtual void countLaunch() = 0;
    virtual bool conditionsMet() const = 0;
    virtual bool currentVersionRated() const = 0;
    virtual void show(const std::string& title, const std::string& message) = 0;
};

/// For systems without a store.
class NoRatingPrompt : public IRatingPrompt {
public:
    bool create(const RatingPromptOptions&) override { return false; }
    void countLaunch() override {}
    bool conditionsMet() const override { return false; }
    bool currentVersionRated() const override { return false; }
    void show(const std::string&, const std::string&) override {}
};

/// Asks the player once to rate the game, on the start screen.
class ApplicationRatingService : public BusListener {
public:
    void postConstruct();

private:
    void onNewSession();
    void onDisplayed(const StateChange& change);
    void onSwitch(const StateChange& change);
    void check();

    Inject<ILocalStorage> storage_;
    Inject<IRatingPrompt> prompt_;
};

}  // namespace quill
