#pragma once

#include <string>

#include "base/BusListener.h"
#include "base/TextMap.h"

namespace quill {

class ILocalStorage;
class User;

/// What each player of this device chose before their last match, for the next one.
class NewGameSettingsModel : public BusListener {
public:
    /// The id of a deck; empty without a choice.
    std::string getDeck() { return get(DECK); }
    void setDeck(const std::string& deck) { set(DECK, deck); }
    /// One of NewGameMainMethod.
    std::string getMode() { return get(MODE); }
    void setMode(const std::string& mode) { setAnew(MODE, mode); }
    /// "ranked" or "practice".
    std::string getBattleMode() { return get(BATTLE_MODE); }
    void setBattleMode(const std::string& mode) { setAnew(BATTLE_MODE, mode); }
    /// The faction of the computer.
    std::string getPracticeOpponent() { return get(PRACTICE_OPPONENT); }
    void setPracticeOpponent(const std::string& faction) { set(PRACTICE_OPPONENT, faction); }

private:
    /// A value is stored under these names with the user's id between them.
    struct Setting {
        const char* before;
        const char* after;
        const char* otherwise;
        bool isEmptyMissing;  // whether the default also stands for a stored empty text
    };
    static constexpr Setting DECK{"", "deck", "", false};
    static constexpr Setting MODE{"", "mode", "realtime2", true};
    static constexpr Setting BATTLE_MODE{"", "battleMode", "ranked", false};
    static constexpr Setting PRACTICE_OPPONENT{"newGameSinglePlayer", "practiceOpp", "crusaders",
                                               true};

    std::string keyOf(const Setting& setting);
    std::string get(const Setting& setting);
    void set(const Setting& setting, const std::string& value);
    /// Writes nothing when that was set already.
    void setAnew(const Setting& setting, const std::string& value);

    Inject<ILocalStorage> storage_;
    Inject<User> user_;
    TextMap<std::string> set_;  // since the start of the program
};

}  // namespace quill
