#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "client/controller/BusDispatcher.h"

namespace quill {

class Config;
class DefaultDeckModel;
class DialogPopupController;
class GameMode;
class LocalizedCMSText;
class MetaGameConfig;
class ServerConfigData;
class UserDeck;
class UserDecksModel;
class UserFactionsModel;

/// Which decks the player may choose from before a match, and why some of them can't be used. The
/// game mode may be null everywhere.
class NewMatchDeckList : public BusDispatcher {
public:
    struct Options {
        bool needStandardMode = false;
        bool forbidDefault = false;
    };

    bool isUsable(const UserDeck& deck, const GameMode* mode);
    /// In the order in which they are shown, with headings. Without a version there are no
    /// ready-made decks.
    std::vector<UserDeck> getList(const std::string& version, const GameMode* mode,
                                  Options options);
    void showInvalidSelection(const std::string& deckId, const GameMode* mode,
                              const std::string& version);

private:
    enum class Reason { NONE, STANDARD, NO_DEFAULT, TOO_MANY_FACTIONS, CARD_EXCLUSION };

    Reason reasonAgainst(const UserDeck& deck, const GameMode* mode);
    bool isComplete(const UserDeck& deck);
    std::vector<UserDeck> ownDecks(const GameMode* mode, bool needStandardMode);
    std::vector<UserDeck> readyMadeDecks(const std::string& version, bool isDev);
    UserDeck heading(const char* id, const char* textKey);

    Inject<Config> config_;
    Inject<DefaultDeckModel> defaultDecks_;
    Inject<DialogPopupController> dialogs_;
    Inject<LocalizedCMSText> texts_;
    Inject<MetaGameConfig> metaConfig_;
    Inject<ServerConfigData> serverConfig_;
    Inject<UserDecksModel> decks_;
    Inject<UserFactionsModel> factions_;
};

}  // namespace quill
