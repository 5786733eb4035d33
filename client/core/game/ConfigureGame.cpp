/*
 * Starts the classes that run a match and what surrounds it, in one fixed sequence. The sequence
 * is the point: it decides who hears an event first, so moving a line can change behaviour even
 * though everything still compiles. selfStart() lines and the names in awaits() belong to the same
 * sequence, the latter holding the place of a class that isn't started here. Those names are plain
 * strings, so the compiler notices neither a misspelt nor a renamed one.
 */
#include "core/ad/rewardedVideo/RewardedVideoControl.h"
#include "core/analytics/IsPayingUserModel.h"
#include "core/game/cards/SpellModel.h"
#include "core/game/cards/texts/CardModel.h"
#include "core/game/config/GameConfig.h"
#include "core/game/config/MetaGameConfig.h"
#include "core/game/dlc/DLCManager.h"
#include "core/game/emotes/EmoteReceiver.h"
#include "core/game/factions/FactionUnlockedReceiver.h"
#include "core/game/gameplay/actions/ActionPlaybackModel.h"
#include "core/game/gameplay/actions/DoAction.h"
#include "core/game/gameplay/actions/QueueAction.h"
#include "core/game/gameplay/control/CombatSelectedModel.h"
#include "core/game/gameplay/control/GameActionModel.h"
#include "core/game/gameplay/effects/EffectsModel.h"
#include "core/game/gameplay/map/MapObjectIndex.h"
#include "core/game/gameplay/map/MapsModel.h"
#include "core/game/gameplay/map/assets/MapSwitcher.h"
#include "core/game/gameplay/map_objects/BuildingModel.h"
#include "core/game/gameplay/map_objects/UnitModel.h"
#include "core/game/gameplay/resource/PlayerResourceModel.h"
#include "core/game/gameplay/spells/PlayerSpellsModel.h"
#include "core/game/gameplay/spells/play/PlayerSpellInterface.h"
#include "core/game/gameplay/turns/PostActionsCleanup.h"
#include "core/game/gameplay/turns/SubmitTurn.h"
#include "core/game/gameplay/turns/VictoryManager.h"
#include "core/game/gameplay/turns/live/CompleteMatch.h"
#include "core/game/gameplay/turns/live/EndGamePopupController.h"
#include "core/game/gameplay/turns/live/LessonResults.h"
#include "core/game/loading/ClientOutside.h"
#include "core/game/loading/GamePreloader.h"
#include "core/game/match/LoadSupportContext.h"
#include "core/game/match/MatchModel.h"
#include "core/game/match/live/ExitCompletedMatch.h"
#include "core/game/match/live/ForceExitMatch.h"
#include "core/game/match/live/MatchListModel.h"
#include "core/game/match/live/RemoteActionReceiver.h"
#include "core/game/match/live/RemoteEndTurn.h"
#include "core/game/match/live/RemoteSendInterfaceFeedback.h"
#include "core/game/match/live/RemoteSendStartingPicks.h"
#include "core/game/match/live/ResumeMatch.h"
#include "core/game/match/live/ResyncMatch.h"
#include "core/game/match/live/StartingHandPicksModel.h"
#include "core/game/match/start/RealtimeMatchRequestHandler.h"
#include "core/game/match/start/StartMatchModel.h"
#include "core/game/match/start/StartRealTimeMatch.h"
#include "core/timezone/SyncTimezone.h"
#include "framework/app/Configurations.h"

namespace client {

// Sets up the two classes around the end of a turn, SubmitTurn ahead of PostActionsCleanup. Where
// they stand among the classes of ConfigureGame depends on which of the two constructors runs
// first.
ConfigureTurns::ConfigureTurns(App& app) : AppConfiguration(app) {
    selfStart<SubmitTurn>();
    selfStart<PostActionsCleanup>();
}

// Whoever is named earlier hears every event earlier: a new class belongs where its name waits.
ConfigureGame::ConfigureGame(App& app) : AppConfiguration(app) {
    // Both mappings come before the first selfStart(), so they are in place for whatever the
    // classes below ask the injector for.
    mapClientOutside(injector());
    injector().mapInterface<IRewardedVideo, RewardedVideoControl>();
    // MapsModel goes ahead of MapSwitcher: on an event that both hear, the model has had its turn
    // when the switcher gets its own.
    selfStart<MapsModel>();
    selfStart<MapSwitcher>();
    selfStart<DoAction>();
    selfStart<QueueAction>();
    selfStart<CombatSelectedModel>();
    selfStart<PlayerSpellInterface>();
    selfStart<GameActionModel>();
    selfStart<BuildingModel>();
    selfStart<UnitModel>();
    selfStart<SpellModel>();
    selfStart<EffectsModel>();
    selfStart<PlayerResourceModel>();
    selfStart<PlayerSpellsModel>();
    selfStart<GameConfig>();
    selfStart<MapObjectIndex>();
    selfStart<ActionPlaybackModel>();
    // The end of a match follows this order too: on a shared event VictoryManager comes first,
    // then CompleteMatch and LessonResults, and the popup last.
    selfStart<VictoryManager>();
    selfStart<CompleteMatch>();
    selfStart<LessonResults>();
    selfStart<EndGamePopupController>();
    selfStart<GamePreloader>();
    // A class that takes over its waiting name is started on this very line, between GamePreloader
    // and StartingHandPicksModel, so the order of the others stays as it is.
    awaits({"BetaAllowedModel"});
    selfStart<StartingHandPicksModel>();
    // The order inside such a list counts as well. To start only UserQuestsModel, the call is
    // split: the two names before it stay in one awaits(), its selfStart() follows, and the five
    // names after it go into a second awaits().
    awaits({"UserCardsModel", "UserDecksModel", "UserQuestsModel", "DeckEditorModel",
            "DeckEditorSaver", "NewDeckMaker", "StoreItemBuyer", "UserCurrencyModel"});
    // By this place CardModel hears a shared event after SpellModel, and also after the card and
    // deck classes named just above.
    selfStart<CardModel>();
    selfStart<MetaGameConfig>();
    awaits({"ShowRewardsFromServer"});
    selfStart<SyncTimezone>();
    selfStart<IsPayingUserModel>();
    selfStart<FactionUnlockedReceiver>();
    awaits({"DraftResultsReceiver", "RankedResultsReceiver", "ServerAwardedHardCurrency",
            "ShowNotEnoughCP", "ShowCPEarnedOnServerCommand", "QuestUpdateReceiver",
            "NuxEventListener", "PackInfoModel", "ShowAchievementLoginNeeded"});
    // MatchModel leads the classes that start, feed, resync and leave a match, so they hear a
    // shared event after it. The gameplay classes further up, such as DoAction and UnitModel, hear
    // it before: their handlers can't count on what MatchModel does on the same event.
    selfStart<MatchModel>();
    selfStart<StartMatchModel>();
    selfStart<StartRealTimeMatch>();
    selfStart<RemoteActionReceiver>();
    selfStart<LoadSupportContext>();
    selfStart<RemoteEndTurn>();
    selfStart<RemoteSendInterfaceFeedback>();
    selfStart<RemoteSendStartingPicks>();
    selfStart<ResyncMatch>();
    selfStart<ExitCompletedMatch>();
    selfStart<ForceExitMatch>();
    selfStart<ResumeMatch>();
    selfStart<MatchListModel>();
    selfStart<RealtimeMatchRequestHandler>();
    awaits({"CastleEarnedPopupController"});
    selfStart<EmoteReceiver>();
    awaits({"AlertPlayerOnUnlock", "TournamentEventDataReceiver", "NewCardsModel"});
    selfStart<DLCManager>();
    // The last place of all: whatever stands here hears an event after every other class in this
    // constructor.
    awaits({"UpdateCollectionScore"});
}

}  // namespace client
