#include "server/Server.h"

#include "server/Workers.h"
#include "server/accounts/Accounts.h"
#include "server/accounts/Login.h"
#include "server/accounts/SocketLogin.h"
#include "server/accounts/Tokens.h"
#include "server/api/Api.h"
#include "server/sockets/Sockets.h"
#include "server/storage/Database.h"

namespace server {

/// Each part knows those above it.
struct Server::Parts {
    Parts(const Machine& given, const Settings& settings)
        : machine(given),
          database(settings.file),
          workers(machine.network, settings.workers),
          passwordCost(settings.passwordCost) {
        const auto& [api_, game, meta, chat, content] = settings.ports;
        ports.api = api.open(settings.address, api_);
        ports.game = sockets.open("game", settings.address, game);
        ports.meta = sockets.open("meta", settings.address, meta);
        ports.chat = sockets.open("chat", settings.address, chat);
    }

    const Machine machine;
    Database database;
    Workers workers;
    PasswordCost passwordCost;
    Accounts accounts{database, machine.clock};
    Tokens tokens{database, machine.clock};
    Api api{machine, tokens};
    Sockets sockets{machine};

    Login login{api, accounts, tokens, workers, passwordCost, machine.log};
    SocketLogin socketLogin{sockets, accounts, tokens, machine.log};

    Ports ports;
};

Server::Server(const Machine& machine, const Settings& settings)
    : parts_(std::make_unique<Parts>(machine, settings)) {}

Server::~Server() = default;

const Ports& Server::ports() const { return parts_->ports; }

}  // namespace server
