#include "server/Server.h"

#include <functional>

#include "platform/data/Random.h"
#include "server/accounts/AccountSteps.h"
#include "server/accounts/Accounts.h"
#include "server/accounts/Login.h"
#include "server/accounts/PasswordCheck.h"
#include "server/accounts/PlayerSettings.h"
#include "server/accounts/SocketLogin.h"
#include "server/api/Api.h"
#include "server/api/EmptyAnswers.h"
#include "server/api/ErrorReports.h"
#include "server/api/Tokens.h"
#include "server/belongings/Acts.h"
#include "server/belongings/Book.h"
#include "server/chat/Chat.h"
#include "server/collection/Collection.h"
#include "server/content/ContentFiles.h"
#include "server/content/Versions.h"
#include "server/crafting/Crafting.h"
#include "server/currencies/Boosts.h"
#include "server/currencies/Currencies.h"
#include "server/decks/Decks.h"
#include "server/draft/Drafts.h"
#include "server/draft/TournamentEvents.h"
#include "server/friends/Friends.h"
#include "server/machine/Guests.h"
#include "server/machine/Workers.h"
#include "server/matches/MatchNews.h"
#include "server/matches/Replays.h"
#include "server/matches/Rooms.h"
#include "server/matchmaking/Matchmaking.h"
#include "server/news/News.h"
#include "server/packs/Packs.h"
#include "server/prizes/Factions.h"
#include "server/prizes/Prizes.h"
#include "server/quests/Quests.h"
#include "server/ranks/Ranks.h"
#include "server/rewards/Rewards.h"
#include "server/sessions/Greeting.h"
#include "server/sessions/SessionSteps.h"
#include "server/sessions/StartData.h"
#include "server/sockets/Sockets.h"
#include "server/storage/DailyCopy.h"
#include "server/storage/Database.h"
#include "server/store/Deals.h"
#include "server/store/PromoCodes.h"
#include "server/store/Store.h"
#include "server/store/StoreTracking.h"
#include "server/tutorial/LessonGift.h"
#include "server/unlocks/Levels.h"
#include "server/unlocks/MatchPay.h"

namespace server {

namespace {

std::uint64_t anySeed() { return std::hash<std::string>{}(platform::secretText(32)); }

}  // namespace

/// Each part knows those above it.
struct Server::Parts {
    Parts(const Machine& given, const Settings& settings)
        : machine(given),
          folder(settings.file.parent_path()),
          database(settings.file, &machine.log),
          workers(machine.network, settings.workers),
          guests(machine, settings.people),
          passwords(machine, guests, settings.workers),
          passwordCost(settings.passwordCost),
          payloadKey(settings.payloadKey),
          givenSeed(settings.seed),
          dailyCopy(machine, database, settings.file, settings.workers > 0) {
        addErrorReports(api, machine);
        addEmptyAnswers(api);

        const Ports& wanted = settings.ports;
        const std::string& address = settings.address;
        ports.api = api.open(address, wanted.api);
        ports.game = sockets.open(GAME_SERVER, address, wanted.game);
        ports.meta = sockets.open(META_SERVER, address, wanted.meta);
        ports.chat = sockets.open(CHAT_SERVER, address, wanted.chat);
        ports.content = contentFiles.open(address, wanted.content);
    }

    /// Each part has chance of its own: what one of them deals must not foretell the others.
    std::uint64_t seed(std::uint64_t part) const {
        return givenSeed ? *givenSeed ^ part : anySeed();
    }

    const Machine machine;
    /// Where whoever runs the server keeps the files that rule it; empty in a test.
    std::filesystem::path folder;
    Database database;
    Workers workers;
    Guests guests;
    PasswordCheck passwords;
    PasswordCost passwordCost;
    std::string payloadKey;
    std::optional<std::uint64_t> givenSeed;
    Accounts accounts{database, machine.clock};
    Tokens tokens{database, machine.clock};
    Api api{machine, tokens, guests};
    Sockets sockets{machine, workers, guests};

    Greeting greeting;
    StartData startData{api};
    Book book{database, machine.clock};
    Acts acts{database, sockets};
    Rewards rewards{database, sockets};
    MatchNews matchNews;

    Login login{api, accounts, tokens, guests, passwords, passwordCost, machine.log};
    SocketLogin socketLogin{database, sockets, accounts, tokens, greeting, machine.log};
    SessionSteps sessionSteps{sockets};
    AccountSteps accountSteps{api, accounts, passwords, machine.log};
    PlayerSettings playerSettings{api, database};
    News news{machine, api, folder};
    Friends friends{machine, database, sockets, accounts};
    Chat chat{machine, database, sockets, friends};
    Versions versions{machine, database, workers, api, sockets};
    ContentFiles contentFiles{machine, guests};
    Rooms rooms{machine,  database,  book,      workers,    sockets, accounts,
                versions, matchNews, startData, payloadKey, seed(0)};

    Decks decks{database, book, versions, acts, startData};
    Collection collection{book, rewards, startData, greeting};
    Factions factions{book, decks, versions, rewards, startData};
    Packs packs{
        {database, book, versions, sockets, machine.clock}, acts, rewards, startData, seed(~0ULL)};
    Prizes prizes{book, rewards, factions, packs, versions};
    Levels levels{{database, book, versions, rooms.results()}, prizes, sockets, startData};
    Currencies currencies{book, versions, sockets, greeting};
    Boosts boosts{database, machine.clock};
    MatchPay matchPay{{database, book, versions, sockets, machine.clock, rooms.results()},
                      levels,
                      boosts,
                      matchNews};
    LessonGift lessonGift{database, prizes, matchNews};
    TournamentEvents tournamentEvents{{machine, database, versions, sockets, prizes}, greeting};
    Quests quests{{database, book, versions, sockets, prizes, rewards, machine.clock},
                  acts,
                  matchNews,
                  seed(1)};
    Crafting crafting{{book, versions, currencies, decks, machine.clock}, acts};
    Deals deals{{book, versions, currencies, rewards, sockets, machine.clock}, acts, greeting};
    StoreTracking storeTracking{
        {database, book, versions, boosts, deals, packs, machine.clock}, sockets, startData};
    Ranks ranks{{machine, database, versions, sockets, prizes, rewards, friends},
                api,
                startData,
                matchNews,
                rooms.results()};
    Store store{{accounts, book, boosts, currencies, deals, decks, packs, prizes, ranks, rewards,
                 storeTracking, versions, machine.clock},
                acts};
    PromoCodes promoCodes{machine, folder, database, prizes, acts};

    Drafts drafts{
        {database, book, currencies, decks, prizes, rooms, sockets, tournamentEvents, versions},
        acts,
        matchNews,
        seed(2)};
    Matchmaking matchmaking{machine, sockets, accounts, friends, versions,
                            decks,   drafts,  ranks,    rooms,   seed(3)};
    Replays replays{sockets, rooms};
    DailyCopy dailyCopy;

    Ports ports;
};

Server::Server(const Machine& machine, const Settings& settings)
    : parts_(std::make_unique<Parts>(machine, settings)) {}

// To put everything away takes a moment, in which nobody would be heard.
Server::~Server() { parts_->sockets.close(); }

const Ports& Server::ports() const { return parts_->ports; }
Rooms& Server::rooms() const { return parts_->rooms; }
Drafts& Server::drafts() const { return parts_->drafts; }
const MatchNews& Server::matchNews() const { return parts_->matchNews; }
Database& Server::database() const { return parts_->database; }

}  // namespace server
