#pragma once

#include <functional>
#include <map>
#include <set>
#include <string>

#include "client/controller/BusDispatcher.h"

namespace quill {

class SocketMetaGameRequestManager;
class StoreItem;
class User;
class UserStoreTrackingModel;

/// Asks for the next of the deals that take turns in the shop, when its time has come.
class RequestNewTimedDeal : public BusDispatcher {
public:
    void execute(std::function<void(bool success)> callback);

private:
    Chain<> ask(std::function<void(bool success)> callback);

    Inject<SocketMetaGameRequestManager> meta_;
    Inject<UserStoreTrackingModel> tracking_;
};

/// Tells the server that the player has seen an offer, whose time begins with that. Once is enough.
class ReportStoreSawItem : public BusDispatcher {
public:
    void execute(const StoreItem& item);

private:
    Chain<> tell(std::string user, std::string item);

    Inject<SocketMetaGameRequestManager> meta_;
    Inject<User> user_;
    std::map<std::string, std::set<std::string>> told_;  // by user
};

}  // namespace quill
