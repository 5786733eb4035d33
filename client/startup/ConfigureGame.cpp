/*
 * Holds two configurations: ConfigureRules, which starts the rules through a small local class,
 * and ConfigureGame, which names the game's long-lived models, receivers and commands.
 * MasterControlProgram runs ConfigureRules first and ConfigureGame last among the modules common
 * to all builds. Both do their work in the constructor and keep nothing themselves; what they
 * register lives on in the application's injector. ConfigureGame makes its two mapping calls
 * before it goes through the list.
 */
#include "client/core/achievements/AchievementProgress.h"
#include "client/core/achievements/UpdateCollectionScore.h"
#include "client/core/ads/RewardedVideoControl.h"
#include "client/core/analytics/IsPayingUserModel.h"
#include "client/core/cards/CardModel.h"
#include "client/core/collection/NewCardsModel.h"
#include "client/core/collection/UserCardsModel.h"
#include "client/core/content/MetaGameConfig.h"
#include "client/core/controls/CombatSelectedModel.h"
#include "client/core/controls/PlayerSpellInterface.h"
#include "client/core/currencies/ShowNotEnoughCP.h"
#include "client/core/currencies/UserCurrencyModel.h"
#include "client/core/decks/DeckEditorModel.h"
#include "client/core/decks/DeckEditorSaver.h"
#include "client/core/decks/NewDeckMaker.h"
#include "client/core/decks/UserDecksLoader.h"
#include "client/core/decks/UserDecksModel.h"
#include "client/core/draft/TournamentEventsModel.h"
#include "client/core/emotes/Emotes.h"
#include "client/core/loading/DLCManager.h"
#include "client/core/loading/GamePreloader.h"
#include "client/core/match/MatchListModel.h"
#include "client/core/match/ResumeMatch.h"
#include "client/core/match/StartingPicks.h"
#include "client/core/matchmaking/StartRealTimeMatch.h"
#include "client/core/outside/ClientOutside.h"
#include "client/core/packs/PacksModel.h"
#include "client/core/quests/UserQuestsModel.h"
#include "client/core/rewards/ShowRewardsFromServer.h"
#include "client/core/session/RewardFeatures.h"
#include "client/core/store/StoreItemBuyer.h"
#include "client/core/unlocks/BetaAllowedModel.h"
#include "client/startup/Configurations.h"
#include "rules/play/StartRules.h"
#include "rules/state/cards/SpellModel.h"
#include "rules/state/content/GameConfig.h"
#include "rules/state/outside/EndTurnExchange.h"
#include "rules/state/pieces/BuildingModel.h"
#include "rules/state/pieces/EffectsModel.h"
#include "rules/state/pieces/UnitModel.h"

namespace quill {

// Declared rather than included, because the names serve below only as template arguments of
// selfStart. Whoever calls a method of one of these classes here needs its header instead.
class AlertPlayerOnUnlock;
class CompleteMatch;
class DraftResultsReceiver;
class EndGamePopupController;
class ExitCompletedMatch;
class FactionUnlockedReceiver;
class ForceExitMatch;
class GameActionModel;
class LessonSteps;
class MapSwitcher;
class PlatformAchievements;
class QuestUpdateReceiver;
class RankedResultsReceiver;
class RealtimeMatchRequestHandler;
class RemoteActionReceiver;
class RemoteSendInterfaceFeedback;
class ResyncMatch;
class ServerAwardedHardCurrency;
class ShowAchievementLoginNeeded;
class ShowCPEarnedOnServerCommand;
class SyncTimezone;
class TellPlayerFacts;

/// The rules, as every match has them.
class ClientRules {
public:
    // Hands over the application's own injector, so that the rules share one container with the
    // client's classes. The call stands in postConstruct and not in a constructor because it
    // dereferences the injected injector_.
    void postConstruct() { startRules(*injector_); }

private:
    Inject<Injector> injector_;
};
// The class is defined in this source and in no header, so its registration has to stand here as
// well.
INJECTABLE(ClientRules)

ConfigureRules::ConfigureRules(App& app) : AppConfiguration(app) { selfStart<ClientRules>(); }

// By name: nobody relies on who begins first.
ConfigureGame::ConfigureGame(App& app) : AppConfiguration(app) {
    // Passes the whole injector on, so the mappings made by this call are not visible here; look
    // into mapClientOutside before mapping one of its interfaces again.
    mapClientOutside(injector());
    // Whoever asks for IRewardedVideo gets RewardedVideoControl. To put another implementation in
    // its place, change this line and leave the users of the interface alone.
    injector().mapInterface<IRewardedVideo, RewardedVideoControl>();
    // Sorted without regard to case: DLCManager follows DeckEditorSaver, and StartRealTimeMatch
    // follows StartingHandPicksModel. A new entry needs its place in the alphabet and an include
    // or a declaration above.
    selfStart<AchievementProgress>();
    selfStart<AlertPlayerOnUnlock>();
    selfStart<BetaAllowedModel>();
    // Comes from rules/ and not from client/, as do EffectsModel, EndTurnExchange, GameConfig,
    // SpellModel and UnitModel. They are started here one by one, apart from what ClientRules sets
    // going.
    selfStart<BuildingModel>();
    selfStart<CardModel>();
    selfStart<CombatSelectedModel>();
    selfStart<CompleteMatch>();
    selfStart<DeckEditorModel>();
    selfStart<DeckEditorSaver>();
    selfStart<DLCManager>();
    selfStart<DraftResultsReceiver>();
    selfStart<EffectsModel>();
    // Has neither an include of its own name nor a declaration above, so it arrives with another
    // header. The same holds for PackInfoModel, RemoteSendStartingPicks, StartingHandPicksModel
    // and TournamentEventDataReceiver; an include that seems to match no entry may still be
    // needed.
    selfStart<EmoteReceiver>();
    selfStart<EndGamePopupController>();
    selfStart<EndTurnExchange>();
    selfStart<ExitCompletedMatch>();
    selfStart<FactionUnlockedReceiver>();
    selfStart<ForceExitMatch>();
    selfStart<GameActionModel>();
    selfStart<GameConfig>();
    selfStart<GamePreloader>();
    selfStart<IsPayingUserModel>();
    selfStart<LessonSteps>();
    selfStart<MapSwitcher>();
    selfStart<MatchListModel>();
    selfStart<MetaGameConfig>();
    selfStart<NewCardsModel>();
    selfStart<NewDeckMaker>();
    selfStart<PackInfoModel>();
    selfStart<PlatformAchievements>();
    selfStart<PlayerSpellInterface>();
    selfStart<QuestUpdateReceiver>();
    selfStart<RankedResultsReceiver>();
    selfStart<RealtimeMatchRequestHandler>();
    selfStart<RemoteActionReceiver>();
    selfStart<RemoteSendInterfaceFeedback>();
    selfStart<RemoteSendStartingPicks>();
    selfStart<ResumeMatch>();
    selfStart<ResyncMatch>();
    selfStart<RewardFeatures>();
    selfStart<ServerAwardedHardCurrency>();
    selfStart<ShowAchievementLoginNeeded>();
    selfStart<ShowCPEarnedOnServerCommand>();
    selfStart<ShowNotEnoughCP>();
    selfStart<ShowRewardsFromServer>();
    selfStart<SpellModel>();
    selfStart<StartingHandPicksModel>();
    selfStart<StartRealTimeMatch>();
    selfStart<StoreItemBuyer>();
    selfStart<SyncTimezone>();
    selfStart<TellPlayerFacts>();
    selfStart<TournamentEventDataReceiver>();
    selfStart<UnitModel>();
    selfStart<UpdateCollectionScore>();
    selfStart<UserCardsModel>();
    selfStart<UserCurrencyModel>();
    selfStart<UserDecksLoader>();
    selfStart<UserDecksModel>();
    selfStart<UserQuestsModel>();
}

}  // namespace quill
