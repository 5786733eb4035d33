#pragma once

#include <boost/json/value.hpp>
#include <cstdint>
#include <set>
#include <string>
#include <string_view>

#include "base/BusListener.h"
#include "base/TextMap.h"
#include "platform/data/JsonFwd.h"

namespace quill {

class ILocalStorage;
class User;
class UserFactionsModel;

/// The filters that each player has last chosen in the collection. An empty text lets all pass.
class FullCollectionScreenModel : public BusListener {
public:
    static constexpr std::int32_t EVERY_COST = -1;

    /// Whether foils are shown in place of plain cards that the player doesn't own.
    bool getFoilsOn();
    void setFoilsOn(bool isOn);

    std::string getFactionFilter();
    void setFactionFilter(const std::string& faction);
    std::string getTypeFilter();
    void setTypeFilter(const std::string& type);
    std::string getSetFilter();
    void setSetFilter(const std::string& set);
    std::int32_t getCostFilter();
    void setCostFilter(std::int32_t cost);

private:
    json::value read(std::string_view name, const json::value& otherwise);
    std::string readText(std::string_view name);
    /// Filters change often, so all but the one for foils are written a little later.
    void change(std::string_view name, json::value value);
    void write();
    std::string firstFaction() const;

    Inject<ILocalStorage> storage_;
    Inject<User> user_;
    Inject<UserFactionsModel> factions_;
    TextMap<json::value> values_;  // by user and name, as they are stored
    std::set<std::string> unwritten_;
};

}  // namespace quill
