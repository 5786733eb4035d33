#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/BusListener.h"
#include "wire/messages/Match.h"

namespace quill {

class ILocalStorage;
class ScenarioRepository;
class User;
struct ScenarioMatchData;

/// Which scenarios the player has won. Until the server has told, what is known from the last
/// session holds.
class ScenarioCompletedModel : public BusListener {
public:
    static constexpr Event<> UPDATED{"updateScenarios"};
    static constexpr const char* TUTORIAL = "introv2";  // the group of the lessons

    void postConstruct();

    void loadFromServer(const std::vector<std::string>& names);
    void markComplete(const std::string& name);
    bool isComplete(std::string_view name) const;
    std::size_t getCompleteCount() const { return complete_.size(); }
    bool isGroupComplete(std::string_view group) const { return !getNext(group); }
    /// The first one of the group that the player has yet to win; null after the last.
    const ScenarioMatchData* getNext(std::string_view group) const;
    /// Whether the server has told.
    bool isLoaded() const;

private:
    void forget();
    void onResult(const wire::MatchRedeemed& result);
    void keep();
    std::string key() const;

    Inject<ILocalStorage> storage_;
    Inject<ScenarioRepository> scenarios_;
    Inject<User> user_;
    std::vector<std::string> complete_;
    std::string loadedFor_;  // a user's id
};

}  // namespace quill
