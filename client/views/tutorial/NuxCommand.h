#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/Injector.h"
#include "client/controller/BusDispatcher.h"
#include "client/views/tutorial/NuxPlaces.h"

namespace quill {

class CurrentPlayer;
class IsTutorialStrategy;
class MatchMemory;
class MatchModel;
class NuxCommand;
class NuxModel;
class PlaybackStateModel;

/// What an event brings along that a step may need.
struct NuxNews {
    NuxNews() = default;
    explicit NuxNews(std::string said) : text(std::move(said)) {}
    explicit NuxNews(Piece meant) : piece(std::move(meant)) {}

    std::string text;
    Piece piece;
};

/// Where steps hear what happens.
struct NuxEars {
    FastEventBus& bus;
    platform::EventDispatcher& screen;
    platform::EventDispatcher& stage;
};

/// Anything that wakes a step, or that one waits for: an event of the bus, a touch, a tap.
class NuxTrigger {
public:
    using Heard = std::function<void(const NuxNews&)>;

    template <class Data>
    NuxTrigger(const Event<Data>& event)
        : listen_([event](const NuxEars& ears, const platform::Lifetime& life, Heard heard) {
              ears.bus.listen(event, life, [heard = std::move(heard)](const Data& data) {
                  if constexpr (std::is_constructible_v<NuxNews, const Data&>) {
                      heard(NuxNews(data));
                  } else {
                      heard({});
                  }
              });
          }) {}
    /// A finger or the mouse goes down anywhere.
    static NuxTrigger touch();
    static NuxTrigger tap();
    bool isTouch() const { return isTouch_; }

    void listen(const NuxEars& ears, const platform::Lifetime& life, Heard heard) const {
        listen_(ears, life, std::move(heard));
    }

private:
    using Listen = std::function<void(const NuxEars&, const platform::Lifetime&, Heard)>;
    explicit NuxTrigger(Listen listen, bool isTouch = false)
        : listen_(std::move(listen)), isTouch_(isTouch) {}

    Listen listen_;
    bool isTouch_ = false;
};

/// A hint of the tutorial: what wakes it, and all that it does then. It begins with the questions
/// whether its moment has come; one that isn't due returns at once.
struct NuxStep {
    const char* name;
    Chain<> (*teach)(NuxCommand& step);
    std::vector<NuxTrigger> triggers;
    bool allowMultiple = false;    // else it speaks once in a match
    bool ignoreCardsView = false;  // it doesn't wait until the cards of the hand lie still
};

/// Runs one step of the tutorial, and gives it the words in which it is written: what Dame Maud
/// says, what the player has done already, and what they do next. A new match ends it.
class NuxCommand : public BusDispatcher {
public:
    NuxCommand(const NuxStep& step, const NuxEars& ears) : step_(step), ears_(ears) {}
    void postConstruct();

    /// Wakes the step, unless it is at work or has spoken in this match.
    void execute(const NuxNews& news);
    const NuxNews& news() const { return news_; }

    // Is it the time?
    bool isLesson(std::int32_t number) const;
    bool isLesson(std::int32_t number, std::int32_t turn) const;
    /// The same for one of the earlier lessons, by the end of its name.
    bool isEarlierLesson(std::string_view name) const;
    bool isEarlierLesson(std::string_view name, std::int32_t turn) const;
    bool isDone(std::string_view key) const;
    /// How often the step of that name has spoken in this match.
    int timesSpoken(std::string_view name) const;
    /// Neither touches the player their cards nor speaks anybody else, and nothing is played back.
    bool isQuiet() const;
    bool isPlayback() const;
    /// Nobody else speaks, and nothing is played back.
    bool maySpeak() const { return !otherNuxDisplayed() && !isPlayback(); }
    bool otherNuxDisplayed() const;

    // Who is there?
    Pieces units(bool isOwn) const;
    /// Null without one.
    Piece lastUnit(bool isOwn) const;
    Piece enemyCastle() const;

    // What is said.
    void say(std::string_view key, const NuxTarget& target);
    void sayText(const std::string& text, std::string_view temper, const NuxTarget& target);
    /// A mouse has words of its own.
    bool isPC() const;
    /// The box calls for attention until it goes.
    void pulse();
    void hush();

    // What the player does next. Each ends as soon as one of these happens.
    Chain<> touch() { return heard({NuxTrigger::touch()}); }
    Chain<> tap() { return heard({NuxTrigger::tap()}); }
    /// Says it until a touch, or until it is answered: whoever does that at once needs no words.
    Chain<> tell(std::string key, NuxTarget target, std::vector<NuxTrigger> answers = {});
    /// The same for what has just been said.
    Chain<> answer(std::vector<NuxTrigger> answers);
    /// For what asks nothing of the player: a touch, or time enough to read it.
    Chain<> read();
    Chain<> heard(std::vector<NuxTrigger> triggers);
    /// False when nothing of it happened within so many seconds.
    Chain<bool> heardWithin(double seconds, std::vector<NuxTrigger> triggers);
    /// The same for as long as the player can do it: nobody waits for what can't happen any more.
    Chain<bool> heardWhile(std::function<bool()> isPossible, std::vector<NuxTrigger> triggers);

    // What follows.
    void complete(std::string_view key, bool alwaysTrack = false);
    using BusDispatcher::localeText;
    using BusListener::send;
    template <class Class>
    Class& get() {
        return injector_->get<Class>();
    }

    Inject<NuxPlaces> places;

private:
    void reset();
    void onForbidden();
    void listenFor(const std::vector<NuxTrigger>& triggers, const NuxTrigger::Heard& heard);

    Inject<CurrentPlayer> player_;
    Inject<Injector> injector_;
    Inject<IsTutorialStrategy> tutorial_;
    Inject<MatchMemory> memory_;
    Inject<MatchModel> match_;
    Inject<NuxModel> nux_;
    Inject<PlaybackStateModel> playback_;
    const NuxStep& step_;
    const NuxEars ears_;
    NuxNews news_;
    std::shared_ptr<NuxDialog> dialog_;
    bool isRunning_ = false;
    platform::Lifetime running_;
    platform::Lifetime waiting_;
};

}  // namespace quill
